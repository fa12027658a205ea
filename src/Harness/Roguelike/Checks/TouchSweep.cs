using System.Globalization;
using System.Numerics;
using Engine.Input;

namespace Harness.Roguelike;

/// <summary>
/// Tests touch controls on simulated screens, and plays by pressing them as fingers do. Both need touch controls, which
/// ROGUELIKE_TOUCH=1 shows on any machine.
/// </summary>
internal sealed class TouchSweep(RunDriver driver)
{
    /// <param name="Safe">The part that no notch covers: left, low, width and height, as shares of the screen.</param>
    private readonly record struct Device(int Width, int Height, float Dpi, Vector4 Safe, string Label);

    private static readonly Device[] Devices =
    [
        new(2400, 1080, 420, new(.04f, 0, .92f, 1), "2400x1080 notch"),
        new(1920, 1080, 400, new(0, 0, 1, 1), "1920x1080"),
        new(2048, 1536, 264, new(0, 0, 1, 1), "2048x1536 tablet"),
    ];

    private int finger = 100;

    /// <summary>Gives the whole run the screen that ROGUELIKE_HARNESS_SCREEN asks for: WIDTHxHEIGHT, and @DPI if wanted.</summary>
    public void ChooseScreen()
    {
        var spec = Switches.Screen.Text;
        if (spec.Length == 0) return;
        var parts = spec.Split('@');
        if (Platform.Current.HasGraphics && parts[0].Split('x') is [var wide, var high] && int.TryParse(wide, out var width)
            && int.TryParse(high, out var height))
        {
            if (parts.Length > 1 && float.TryParse(parts[1], NumberStyles.Float, CultureInfo.InvariantCulture, out var dpi))
                TouchControls.DpiOverride = dpi;
            Screen.Resize(width, height);
            driver.LogEvent($"virtual screen {width}x{height} dpi {TouchControls.Dpi:0}");
        }
        else driver.LogEvent($"virtual screen '{spec}' ignored (bad spec or no picture)");
    }

    /// <summary>Checks and photographs the layout on each device, and restores the screen afterwards.</summary>
    public IEnumerator<Wait> Sweep()
    {
        yield return Wait.RealSeconds(1);
        var (width, height, dpi, safe) = (Screen.Width, Screen.Height, TouchControls.DpiOverride, RoguelikeHUD.SafeAreaOverride);
        RouteMapView.Pinned = true;
        foreach (var device in Devices)
        {
            Screen.Resize(device.Width, device.Height);
            (TouchControls.DpiOverride, RoguelikeHUD.SafeAreaOverride) = (device.Dpi, device.Safe);
            yield return Wait.Frames(3);
            yield return Wait.For(driver.Interface.Layout(driver.Controller!.State, $" {device.Label}"));
            yield return Wait.For(driver.Interface.Shoot($"touch {device.Label}"));
        }
        (TouchControls.DpiOverride, RoguelikeHUD.SafeAreaOverride, RouteMapView.Pinned) = (dpi, safe, false);
        Screen.Resize(width, height);
    }

    /// <summary>Plays the hero with two thumbs until the run's time is nearly over.</summary>
    public IEnumerator<Wait> Drive()
    {
        var touch = Find.First<TouchControls>();
        if (touch == null)
        {
            driver.LogEvent("touchdrive: no touch controls here -> FAIL");
            yield break;
        }
        if (RoguelikeNetworkManager.IsRemoteClient)
        {
            var sampler = PartySeat.Own.OrNull()?.LocalSampler.OrNull();
            var verdict = ReferenceEquals(sampler, touch) ? "" : " -> FAIL (touch not wired)";
            driver.LogEvent($"touchdrive: client sampler is {(sampler is null ? "none" : sampler.GetType().Name)}{verdict}");
        }
        else driver.Hero.CommandSource = touch;
        yield return Wait.For(InterfaceChecks.WaitForPanels());
        for (var isFirst = true; driver.Controller.OrNull()?.State == RunState.Playing && driver.SecondsLeft > 8; isFirst = false)
        {
            if (isFirst) yield return Wait.For(ToggleGuard());
            yield return Wait.For(Steer(new(1, 0)));
            for (var i = 0; i < 3; i++) yield return Wait.For(Press("strike", .1f, .3f));
            yield return Wait.For(Steer(new(0, 1)));
            yield return Wait.For(Press("strike", 1.5f, .3f));
            yield return Wait.For(Steer(new(-1, 0)));
            yield return Wait.For(Press("lock", .6f, .3f));
            yield return Wait.For(Press("strike", .1f, .3f));
            yield return Wait.RealSeconds(1);
        }

        Vector2 Centre(string name, out float radius)
        {
            var (low, high) = touch.Regions().First(region => region.Name == name).Region.OnScreen();
            radius = (high.X - low.X) / 2;
            return (low + high) / 2;
        }

        IEnumerator<Wait> ToggleGuard()
        {
            driver.Pictures.Shoot("guard_toggle_off");
            yield return Wait.For(Press("guard", .1f, .3f));
            driver.Pictures.Shoot("guard_toggle_on");
            yield return Wait.For(Press("strike", .1f, .05f));
            yield return Wait.For(Press("strike", .1f, .3f));
            yield return Wait.For(Press("guard", .1f, .3f));
            yield return Wait.For(Press("strike", .1f, .7f));
            yield return Wait.For(Press("strike", .1f, .3f));
            yield return Wait.For(Press("dodge", .1f, .3f));
        }

        IEnumerator<Wait> Press(string name, float heldSeconds, float waitSeconds)
        {
            var (id, position) = (finger++, Centre(name, out _));
            Input.Touch(id, position, true);
            yield return Wait.RealSeconds(heldSeconds);
            Input.Touch(id, position, false);
            driver.LogEvent($"touchdrive: {name} held {heldSeconds:0.00}s");
            yield return Wait.RealSeconds(waitSeconds);
        }

        IEnumerator<Wait> Steer(Vector2 stick)
        {
            var (id, centre) = (finger++, Centre("stick", out var radius));
            Input.Touch(id, centre, true);
            yield return Wait.Frame;
            Input.Touch(id, centre + stick * radius * .8f, true);
            yield return Wait.RealSeconds(3);
            Input.Touch(id, centre, false);
            if (driver.IsReady())
                driver.LogEvent($"touchdrive: stick {stick.Format()} for 3.0s, hero at {driver.Hero.Transform.Position.Format(1)}");
        }
    }
}
