namespace Roguelike.Hud;

/// <summary>Makes the ribbon of the rarest cards shine.</summary>
public sealed class RarityPulse : Component
{
    private Image? target;
    private Colour colour;

    public void Bind(Image image, Colour plain) => (target, colour) = (image, plain);

    public void Release()
    {
        if (target != null) target.Colour = colour;
        target = null;
    }

    protected override void OnUpdate()
    {
        if (target != null) target.Colour = Colour.Mix(colour, Colour.White, .3f * (.5f + .5f * (float)Math.Sin(3.4f * Clock.RealNow)));
    }
}
