using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>
/// Films the effects of a fight and logs how many particles each has. FXSHOTS can ask for gore, burns, pushes or a great boss;
/// otherwise it films stones, slams and blows.
/// </summary>
internal sealed class EffectTakes(RunDriver driver, StripFilm film, ScriptedCommands commands)
{
    private const int FramesPerPicture = 3;

    private static readonly Vector3 Mark = StageKit.HeroMark;

    public static readonly string[] Words = ["gore", "burn", "push", "millstone", "seska", "sarmak"];

    private readonly PlayerController hero = driver.Hero;
    private readonly List<SceneObject> pack = [];

    public static IEnumerator<Wait> Play(RunDriver driver)
    {
        driver.LogEvent("fx shots: boulder, giant slam, hero hits");
        var commands = StageKit.Prepare(driver);
        var film = StripFilm.Load(driver, video: true);
        var wanted = Switches.FxShots.Word;
        EffectTakes takes = new(driver, film, commands);
        yield return Wait.Seconds(.5f);
        yield return Wait.For(wanted switch
        {
            "gore" => takes.Gores(),
            "burn" => takes.Burns(),
            "push" => takes.Pushes(),
            "seska" => new BossTakes(driver, takes, commands).SwordGiant(),
            "sarmak" => new BossTakes(driver, takes, commands).FireSerpent(),
            _ => takes.StonesAndBlows(onlyStones: wanted == "millstone"),
        });
        takes.ClearPack();
        driver.Report.EndReason = "fx shots captured";
    }

    private IEnumerator<Wait> StonesAndBlows(bool onlyStones)
    {
        hero.SetCameraFacing(270);
        var giant = SpawnGiant(11, UlmarAffix.Hurler);
        yield return Wait.For(StageKit.Until(() => giant.IsWindingUp, 10));
        yield return Wait.For(Film("boulder", hero.Owner, MathF.Max((float)(giant.StrikeAt - Clock.Now), 0) + 2.6f, null, 4));
        giant.Owner.DestroyNow();
        yield return Wait.Seconds(.5f);
        giant = SpawnGiant(8, UlmarAffix.Warlord);
        yield return Wait.For(StageKit.Until(() => giant.IsWindingUp && giant.Windup == Windup.Heave, 14));
        if (giant.IsWindingUp && giant.Windup == Windup.Heave)
            yield return Wait.For(Film("millstone", hero.Owner, MathF.Max((float)(giant.StrikeAt - Clock.Now), 0) + 3.4f, null, 5));
        else driver.LogEvent("fx shots: the Warlord never heaved a millstone");
        giant.Owner.DestroyNow();
        yield return Wait.Seconds(.5f);
        if (onlyStones) yield break;
        giant = SpawnGiant(8);
        yield return Wait.For(Film("giant-slam", giant.Owner, 6, null, 6));
        giant.Owner.DestroyNow();
        yield return Wait.Seconds(.5f);
        hero.SetCameraFacing(90);
        PlacePack(3, 1e6f, inRow: true);
        yield return Wait.Seconds(.3f);
        yield return Wait.For(Film("light-combo", hero.Owner, 2.4f, commands.Combo()));
        PlacePack(3, 30, inRow: true);
        yield return Wait.Seconds(.6f);
        yield return Wait.For(Film("heavy-kill", hero.Owner, 3.4f, commands.Heavy(1.7f)));
        GrantBoon("whirlwind");
        PlacePack(3, 1e6f, inRow: true);
        yield return Wait.Seconds(.6f);
        yield return Wait.For(Film("whirlwind", hero.Owner, 1.8f, Ability()));
    }

    private IEnumerator<Wait> Gores()
    {
        hero.SetCameraFacing(90);
        PlacePack(3, 12);
        yield return Wait.Seconds(.4f);
        yield return Wait.For(Film("gore-light-kill", hero.Owner, 2.6f, commands.Combo()));
        PlacePack(3, 30);
        yield return Wait.Seconds(.6f);
        yield return Wait.For(Film("gore-heavy-kill", hero.Owner, 3.4f, commands.Heavy(1.7f)));
        GrantBoon("whirlwind");
        PlacePack(7, 1);
        yield return Wait.Seconds(.6f);
        yield return Wait.For(Film("gore-whirlwind-kill", hero.Owner, 2.4f, Ability(), 3.2f));
        yield return Wait.Seconds(2);
        yield return Wait.For(Film("gore-aftermath-4s", hero.Owner, .3f, null, 4));
        yield return Wait.Seconds(3.7f);
        yield return Wait.For(Film("gore-aftermath-8s", hero.Owner, .3f, null, 4));
        ClearPack();
        hero.SetCameraFacing(270);
        foreach (var (action, distance, affix, health, seconds, blows) in new (string, float, UlmarAffix?, float, float, IEnumerator<Wait>)[]
        {
            ("gore-giant-kill", 2.4f, null, 5, 3.6f, commands.Heavy(1.7f)), ("gore-boss-hit", 2.6f, UlmarAffix.Warlord, 1e6f, 2.6f, commands.Combo()),
        })
        {
            var giant = SpawnGiant(distance, affix).Owner;
            StageKit.SetBrain(giant, on: false);
            giant.Get<HealthComponent>()!.SetCurrentAndMaxHealth(health, health);
            yield return Wait.Seconds(.4f);
            yield return Wait.For(Film(action, hero.Owner, seconds, blows, 4));
            if (giant != null) giant.DestroyNow();
        }
        hero.SetCameraFacing(90);
        var mark = new SceneObject("GoreMark");
        mark.Transform.Position = Mark + new Vector3(2.4f, 0, 0);
        foreach (var (part, action) in new[] { (0, "gore-sever-head"), (1, "gore-sever-arm") })
        {
            Gore.ForcePart = part;
            PlacePack(1, 30);
            yield return Wait.Seconds(.6f);
            yield return Wait.For(Film(action, mark, 3.2f, commands.Heavy(1.7f)));
            if (Gore.LastPiece is var piece && piece != null) yield return Wait.For(Film($"{action}-rest", piece.Owner, 7.5f, null, 1.4f));
        }
        Gore.ForcePart = -1;
        mark.Destroy();
    }

    private IEnumerator<Wait> Burns()
    {
        hero.SetCameraFacing(90);
        StageKit.Place(hero, Mark, Vector3.UnitX);
        StageKit.SnapCamera();
        Burning.ShowOn(hero.Targetable!, 30);
        yield return Wait.Seconds(.6f);
        yield return Wait.For(Film("burn-stand", hero.Owner, 1.6f, null));
        yield return Wait.For(Film("burn-move", hero.Owner, 5.5f, StageKit.Script(
            (0, () => commands.Move = Vector2.UnitX), (1.3f, () => commands.Move = Vector2.UnitY), (2.2f, () => commands.Pending.Dodge = true),
            (2.8f, () => commands.Move = -Vector2.UnitX), (3.6f, () =>
            {
                commands.Pending.LightAttack = true;
                commands.Move = default;
            }), (4, Light), (4.6f, () => commands.Move = -Vector2.UnitY), (5.4f, () => commands.Move = default)), 3.2f));
    }

    /// <summary>
    /// Films a guard who shoves five thralls back, breaks under heavy blows and recovers, and photographs the ring that shows his
    /// stamina each time.
    /// </summary>
    private IEnumerator<Wait> Pushes()
    {
        const int Berserker = 2;
        hero.SetCameraFacing(90);
        PlacePack(5, 400);
        pack[Berserker].Get<ThrallWarrior>()!.SetKind(FoeKind.BloodSworn);
        yield return Wait.Seconds(.6f);
        yield return Wait.For(ShootStaminaRing("full"));
        var placesBefore = pack.ConvertAll(static thrall => thrall.Transform.Position);
        commands.Guard = true;
        yield return Wait.For(Film("push", hero.Owner, 1.1f, StageKit.Script((.25f, Light)), 2.8f));
        for (var i = 0; i < pack.Count; i++)
            driver.LogEvent(
                $"push take: {(i == Berserker ? "berserker" : "thrall")} {i} "
                + $"moved {Ground.Distance(pack[i].Transform.Position, placesBefore[i]):F2} m");
        driver.LogEvent($"push take: spent stamina {hero.StaminaFraction:F2}");
        yield return Wait.For(ShootStaminaRing("spent"));
        var striker = pack[Berserker].Get<CombatTargetComponent>();
        for (var blow = 0; blow < 8 && !hero.GuardBroken; blow++)
        {
            hero.MitigateFrom(striker!.Position, striker, new(400));
            yield return Wait.Seconds(.05f);
        }
        driver.LogEvent($"push take: guard broken {hero.GuardBroken}, stamina {hero.StaminaFraction:F2}");
        yield return Wait.Seconds(.25f);
        yield return Wait.For(ShootStaminaRing("broken"));
        yield return Wait.Seconds(.12f);
        yield return Wait.For(ShootStaminaRing("broken-pulse"));
        commands.Guard = false;
        yield return Wait.For(StageKit.Until(() => !hero.GuardBroken && hero.StaminaFraction >= .45f, 4));
        driver.LogEvent($"push take: regen stamina {hero.StaminaFraction:F2}, broken {hero.GuardBroken}");
        yield return Wait.For(ShootStaminaRing("regen"));
    }

    private IEnumerator<Wait> ShootStaminaRing(string state)
    {
        driver.Pictures.Shoot($"stamina-{state}");
        yield return Wait.Frame;
    }

    private void Light() => commands.Pending.LightAttack = true;

    private IEnumerator<Wait> Ability() => StageKit.Script((0, () => commands.Pending.PressAbility(0)));

    private void GrantBoon(string boon)
    {
        if (!BoonInventory.For(hero.Owner).Has(boon)) RewardChoice.From(BoonCatalog.ById(boon)!).Grant(hero);
    }

    private UlmarGiant SpawnGiant(float distance, UlmarAffix? affix = null)
    {
        var giant = StageKit.SpawnFoe(driver, FighterTemplates.Giant, distance).Get<UlmarGiant>()!;
        if (affix is { } kind) giant.ApplyAffix(kind);
        StageKit.SnapCamera();
        return giant;
    }

    private void ClearPack()
    {
        foreach (var thrall in pack)
            if (thrall != null) thrall.DestroyNow();
        pack.Clear();
    }

    /// <summary>Places this many thralls before the hero, in an arc or side by side. They stand still and take his blows.</summary>
    private void PlacePack(int count, float health, bool inRow = false)
    {
        ClearPack();
        StageKit.Place(hero, Mark, Vector3.UnitX);
        for (var i = 0; i < count; i++)
        {
            var place = i - (count - 1) * .5f;
            var rotation = Rotations.About(Vector3.UnitY, inRow ? 0 : (count switch { < 4 => 30, < 6 => 28, _ => 40 }) * place);
            var direction = Vector3.Transform(Vector3.UnitX, rotation);
            var thrall = FighterTemplates.NextThrall().Spawn(
                Mark + 1.6f * direction + (inRow ? 1.1f * place : 0) * Vector3.UnitZ, Rotations.Look(-direction));
            thrall.Get<ThrallWarrior>()!.Configure(health, damage: 0, speed: 3.6f);
            StageKit.SetBrain(thrall, on: false);
            pack.Add(thrall);
        }
        StageKit.SnapCamera();
    }

    /// <summary>Films an action, and logs how many particles, things with particles, footfalls and blood stains it had.</summary>
    internal IEnumerator<Wait> Film(string action, SceneObject subject, float seconds, IEnumerator<Wait>? actions, float height = 2.6f)
    {
        var (maxParticles, maxPooled, maxObjects, maxSplats, stepsBefore) = (0, 0, 0, 0, Footfalls.Count);
        var watch = driver.Run(Watch());
        yield return Wait.For(film.Shoot("fx", action, subject, seconds, actions, height, FramesPerPicture));
        watch.Stop();
        driver.LogEvent(
            $"fx load {action}: peak {maxParticles} particles (ImpactFx {maxPooled}), {maxObjects} spawned effect objects, "
            + $"{Footfalls.Count - stepsBefore} footfalls, {maxSplats} blood splats");

        IEnumerator<Wait> Watch()
        {
            while (true)
            {
                var systems = Find.All<Engine.Effects.ParticleSystem>();
                maxParticles = Math.Max(maxParticles, systems.Sum(static system => system.Count));
                // Whatever is made from a template has this word in its name.
                var objects = systems.Select(static system => system.Transform.Root).Distinct();
                maxObjects = Math.Max(maxObjects, objects.Count(static root => root.Name.EndsWith("(Clone)", StringComparison.Ordinal)));
                (maxPooled, maxSplats) = (Math.Max(maxPooled, ImpactFx.LiveParticles), Math.Max(maxSplats, BloodSplats.Live));
                yield return Wait.Frame;
            }
        }
    }
}
