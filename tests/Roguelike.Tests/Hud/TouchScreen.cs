using Engine;
using Roguelike.Hud;

namespace Roguelike.Tests.Hud;

/// <summary>Makes pages that are opened meanwhile believe in a touch screen.</summary>
internal sealed class TouchScreen : IDisposable
{
    /// <param name="dotsPerInch">0 for the usual ones.</param>
    public TouchScreen(float dotsPerInch = 0)
    {
        Platform.Current.SetVariable("ROGUELIKE_TOUCH", "1");
        TouchControls.DpiOverride = dotsPerInch;
    }

    public void Dispose()
    {
        TouchControls.DpiOverride = 0;
        Platform.Current.SetVariable("ROGUELIKE_TOUCH", null);
    }
}
