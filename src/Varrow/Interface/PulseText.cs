using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>Dims and brightens a text in turn, to show that the game waits for the player.</summary>
public sealed class PulseText : Component
{
    /// <summary>Middle opacity, how far it goes up and down from there, and radians of the wave in a second.</summary>
    private const float Opacity = .7f, Swing = .3f, Pace = 3.2f;

    private Label target = null!;
    private Colour colour;

    public void Bind(Label text) => (target, colour) = (text, text.Colour);

    protected override void OnUpdate()
    {
        if (target != null) target.Colour = colour.Faded(Opacity + Swing * (float)Math.Sin(Pace * Clock.RealNow));
    }
}
