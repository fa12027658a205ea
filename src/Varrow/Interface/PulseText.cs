using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>Lets a text breathe, so that one sees it waits.</summary>
public sealed class PulseText : Component
{
    private Label target = null!;
    private Colour colour;

    public void Bind(Label text) => (target, colour) = (text, text.Colour);

    protected override void OnUpdate()
    {
        if (target != null) target.Colour = colour.Faded(.7f + .3f * (float)Math.Sin(3.2f * Clock.RealNow));
    }
}
