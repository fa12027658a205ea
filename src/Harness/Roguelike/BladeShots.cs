using System.Numerics;

namespace Harness.Roguelike;

/// <summary>Photographs a hero's blade at rest and in a swing, as the player sees it and from close by: boons change its looks.</summary>
internal static class BladeShots
{
    private const float Near = 1.8f, Patience = 90;

    public static IEnumerator<Wait> Play(RunDriver driver)
    {
        yield return Wait.Seconds(2);
        yield return Wait.For(Shoot(driver, "idle"));
        var rig = driver.Hero.Get<RigAnimator>();
        yield return Wait.For(StageKit.Until(() => rig != null && rig.InCut, Patience));
        yield return Wait.For(Shoot(driver, rig != null && rig.InCut ? "swing" : $"no swing in {Patience:0} s"));
        driver.Keep(Switches.BladeShots);
    }

    private static IEnumerator<Wait> Shoot(RunDriver driver, string what)
    {
        driver.LogEvent($"blade shots: {what}");
        driver.Pictures.Shoot($"blade {what} play");
        yield return Wait.Frame;
        var (camera, trail) = (Camera.Main, driver.Hero.Owner.GetInChildren<WeaponTrail>());
        if (camera == null || trail == null || !trail.TryGetBlade(out var hilt, out var tip)) yield break;
        var (view, follow) = (camera.Transform, camera.Get<ThirdPersonCamera>());
        var (at, turn) = (view.Position, view.Rotation);
        var middle = (hilt + tip) / 2;
        if (follow != null) follow.Enabled = false;
        view.Place(middle + (at - middle).Unit() * Near, Turns.Look(middle - at));
        driver.Pictures.Shoot($"blade {what} close");
        yield return Wait.Frame;
        view.Place(at, turn);
        if (follow != null) follow.Enabled = true;
    }
}
