using System.Numerics;
using Engine.Graphics;

namespace Engine.Canvas;

/// <summary>Shows everything below it only inside its rectangle.</summary>
[Requires(typeof(Box))]
public sealed class ClipBox : Component
{
    /// <summary>Units by which the visible area exceeds the rectangle: left, low, right, top.</summary>
    public Vector4 Beyond { get; set; }

    /// <summary>The visible area, in pixels of the screen.</summary>
    internal CanvasClip Area
    {
        get
        {
            var box = Get<Box>()!;
            var ((low, high), toScreen) = (box.OnScreen(), box.ToScreen);
            var margin = Beyond * new Vector2(toScreen.M11, toScreen.M12).Length();
            return new(low.X - margin.X, low.Y - margin.Y, high.X + margin.Z, high.Y + margin.W);
        }
    }

    internal bool Shows(Vector2 pixel)
    {
        var area = Area;
        return pixel.X >= area.Left && pixel.Y >= area.Low && pixel.X <= area.Right && pixel.Y <= area.High;
    }

    protected override void OnCreate() => Get<Box>()!.Clip = this;
}
