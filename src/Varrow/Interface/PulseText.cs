using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>Dims and brightens a text in turn, to show that the game waits for the player.</summary>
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
