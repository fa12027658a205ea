using System.Numerics;
using Harness.Capture;

namespace Harness.Roguelike;

/// <summary>
/// Photographs a hero's blade at rest and in a swing, as the player sees it and from close by, since boons change its looks. A guest
/// photographs the host's blade, and a foe whom it set alight.
/// </summary>
internal static class BladeShots
{
    private const float HeroDistance = 1.8f, FoeDistance = 4, Patience = 90, GuestPatience = 120;

    public static IEnumerator<Wait> Play(RunDriver driver)
    {
        yield return Wait.For(RoguelikeNetworkManager.IsRemoteClient ? LookAtHost(driver) : LookAtOwn(driver));
        driver.MarkDone(Switches.BladeShots);
    }

    private static IEnumerator<Wait> LookAtOwn(RunDriver driver)
    {
        yield return Wait.Seconds(2);
        yield return Wait.For(Shoot(driver, driver.Hero, "idle"));
        var rig = driver.Hero.Get<RigAnimator>();
        yield return Wait.For(StageKit.Until(() => rig != null && rig.InCut, Patience));
        yield return Wait.For(Shoot(driver, driver.Hero, rig != null && rig.InCut ? "swing" : $"no swing in {Patience:0} s"));
    }

    private static IEnumerator<Wait> LookAtHost(RunDriver driver)
    {
        var deadline = Clock.Now + GuestPatience;
        PlayerController? litHero = null;
        yield return Wait.For(StageKit.Until(() => (litHero = FindLit(driver.Hero)) != null, GuestPatience));
        if (litHero == null)
        {
            driver.LogEvent("client blade shots: no other hero's blade lit -> FAIL");
            yield break;
        }
        driver.Judge($"client blade shots: {litHero.Name} blade flags {BladeFx.FlagsOf(litHero)}", []);
        yield return Wait.Seconds(1);
        if (litHero != null) yield return Wait.For(Shoot(driver, litHero, "client sees host"));
        Burning? foe = null;
        yield return Wait.For(StageKit.Until(() => (foe = FindBurningFoe()) != null, (float)(deadline - Clock.Now)));
        var heroes = SceneQuery.All<PlayerController>().Count(static hero => hero.Get<Burning>() is { IsBurning: true });
        driver.LogEvent(
            $"client blade shots: foe burning {(foe != null ? foe.Name : "none")}, heroes burning {heroes} -> {Verdicts.Of(foe != null)}");
        yield return Wait.Seconds(.6f);
        if (foe == null) yield break;
        driver.Pictures.Shoot($"client burning foe play (still burning {foe.IsBurning})");
        yield return Wait.Frame;
        if (foe != null)
            yield return Wait.For(ShootClose(driver, "client burning foe close", foe.Transform.Position + Vector3.UnitY * 1.2f, FoeDistance));
    }

    private static PlayerController? FindLit(PlayerController own)
    {
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (hero != own && BladeFx.FlagsOf(hero) != 0) return hero;
        return null;
    }

    private static Burning? FindBurningFoe()
    {
        foreach (var fire in Find.All<Burning>())
            if (fire.IsBurning && fire.Get<PlayerController>() == null) return fire;
        return null;
    }

    private static IEnumerator<Wait> Shoot(RunDriver driver, PlayerController hero, string what)
    {
        driver.LogEvent($"blade shots: {what}");
        driver.Pictures.Shoot($"blade {what} play");
        yield return Wait.Frame;
        if (hero == null || hero.Owner.GetInChildren<WeaponTrail>() is not { } trail || !trail.TryGetBlade(out var hilt, out var tip)) yield break;
        yield return Wait.For(ShootClose(driver, $"blade {what} close", (hilt + tip) / 2, HeroDistance));
    }

    /// <summary>Photographs a thing from close by, on the side from which the player sees it.</summary>
    private static IEnumerator<Wait> ShootClose(RunDriver driver, string label, Vector3 middle, float distance)
    {
        var camera = Camera.Main;
        if (camera == null) yield break;
        using CameraOverride borrowed = new(middle + (camera.Transform.Position - middle).Unit() * distance, middle, bare: false);
        driver.Pictures.Shoot(label);
        yield return Wait.Frame;
    }
}
