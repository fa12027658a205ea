using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Films a giant, a thrall or a slinger: how he stands, approaches, strikes, is struck, and falls.</summary>
internal sealed class FoeTakes(RunDriver driver, StripFilm film, string kind)
{
    private const float Deadly = 1e7f;

    private readonly bool isGiant = kind == "giant", isThrall = kind == "thrall";
    private SceneObject foe = null!;

    private SceneObject Hero => driver.Hero.Owner;

    private float Height => isGiant ? 6 : 2.4f;

    private Foe Telegraph => foe.Get<Foe>()!;

    public IEnumerator<Wait> FilmAll()
    {
        Spawn(14);
        StageKit.SetBrain(foe, on: false);
        yield return Wait.For(new ClipSurvey(driver, film, kind, foe, Height).Play());
        yield return Wait.Seconds(.4f);
        yield return Wait.For(Film("idle", 1.4f));
        StageKit.SetBrain(foe, on: true);
        yield return Wait.For(Film("walk", 2));
        if (isGiant || isThrall) yield return Wait.For(Windups());
        else
        {
            yield return Wait.For(StageKit.Until(() => Vector3.Distance(foe.Transform.Position, StageKit.FoeHeroMark) < 12, 8));
            yield return Wait.For(Film("throw", 3.6f));
        }
        if (isGiant) yield return Wait.For(Warlord());
        if (isThrall) yield return Wait.For(Variants());
        Replace(9);
        yield return Wait.Seconds(.5f);
        yield return Wait.For(Film("flinch", 1.2f, StageKit.Strike(foe, isGiant ? 60 : isThrall ? 20 : 12, .15f, Hero)));
        if (isGiant)
        {
            Replace(11);
            foe.Get<UlmarGiant>()!.ApplyAffix(UlmarAffix.Hurler);
            yield return Wait.For(FilmBlow("throw", 1.6f));
        }
        yield return Wait.For(Film("death", 3, StageKit.Strike(foe, Deadly, .1f, Hero)));
        if (foe != null) foe.Destroy(.1f);
        yield return Wait.Seconds(.3f);
    }

    /// <summary>Adds a foe of this kind, this many metres from the hero.</summary>
    public static SceneObject Spawn(RunDriver driver, string kind, float distance) =>
        StageKit.SpawnFoe(
            driver, kind switch { "giant" => FighterTemplates.Giant, "thrall" => FighterTemplates.Thrall, _ => FighterTemplates.Slinger }, distance);

    private void Spawn(float distance) => foe = Spawn(driver, kind, distance);

    private void Replace(float distance, float health = 0)
    {
        if (foe != null) foe.DestroyNow();
        Spawn(distance);
        if (health > 0) foe!.Get<HealthComponent>()!.SetCurrentAndMaxHealth(health, health);
    }

    private IEnumerator<Wait> Film(string action, float seconds, IEnumerator<Wait>? drive = null, float zoom = 1) =>
        film.Shoot(kind, action, foe, seconds, drive, Height * zoom);

    /// <summary>Films from the start of the foe's windup until some seconds after his blow.</summary>
    private IEnumerator<Wait> FilmBlow(string action, float afterSeconds, float zoom = 1, params (float At, float Damage)[] damageTimes)
    {
        yield return Wait.For(StageKit.Until(() => Telegraph.IsWindingUp, 10));
        var victim = foe;
        var actions = StageKit.Script(
            [.. damageTimes.Select(hit => (hit.At, (Action)(() => driver.Run(StageKit.Strike(victim, hit.Damage, 0, Hero)))))]);
        yield return Wait.For(Film(action, MathF.Max(0, (float)(Telegraph.StrikeAt - Clock.Now)) + afterSeconds, actions, zoom));
    }

    private IEnumerator<Wait> Windups()
    {
        yield return Wait.For(FilmBlow("windup-attack", 1.3f));
        var distance = isGiant ? 2.6f : 1.5f;
        Replace(distance, 1000);
        yield return Wait.For(FilmBlow("windup-pushed", 1.8f, 1, isGiant ? [(.2f, 25), (.45f, 25)] : [(.12f, 20), (.27f, 20)]));
        Replace(distance, 1000);
        yield return Wait.For(FilmBlow("windup-cancel", 2.5f, 1, isGiant ? (.3f, 60) : (.2f, 50)));
    }

    private IEnumerator<Wait> Warlord()
    {
        foreach (var (action, distance) in new[] { ("warlord-slam", 2.6f), ("warlord-millstone", 8) })
        {
            Replace(distance);
            foe.Get<UlmarGiant>()!.ApplyAffix(UlmarAffix.Warlord);
            yield return Wait.For(FilmBlow(action, 1.5f, 1.2f));
        }
    }

    private IEnumerator<Wait> Variants()
    {
        Replace(1.5f);
        foe.Get<ThrallWarrior>()!.SetKind(FoeKind.Shield);
        yield return Wait.For(FilmBlow("shield-windup-attack", 1.3f));
        Replace(1.5f, 1000);
        foe.Get<ThrallWarrior>()!.SetKind(FoeKind.Pyromaniac);
        var burning = foe;
        yield return Wait.For(Film("pyromaniac", 3.8f, StageKit.Script(
            (.1f, () => Hit(burning, 20)), (.4f, () => Hit(burning, 20)), (.7f, () => Hit(burning, 55)))));
        Replace(2);
        var victim = foe;
        Spawn(12);
        foe.Get<ThrallWarrior>()!.SetKind(FoeKind.BloodSworn);
        yield return Wait.For(Film("blood-sworn", 3.4f, StageKit.Strike(victim, Deadly, .3f, Hero)));
        if (victim != null) victim.DestroyNow();
        var giantMaster = StageKit.SpawnFoe(driver, FighterTemplates.Giant, 8);
        StageKit.SetBrain(giantMaster, on: false);
        // Thralls find a new giant only in the next frame.
        yield return Wait.Frame;
        Replace(3, 1000);
        foe.Get<ThrallWarrior>()!.SetKind(FoeKind.ChainBound);
        yield return Wait.For(Film("chain-bound", 1.2f, zoom: 2));
        yield return Wait.For(Film("chain-freed", 2.4f, StageKit.Strike(giantMaster, Deadly, .3f, Hero), 2));
        if (giantMaster != null) giantMaster.DestroyNow();

        void Hit(SceneObject victim, float damage) => driver.Run(StageKit.Strike(victim, damage, 0, Hero));
    }
}
