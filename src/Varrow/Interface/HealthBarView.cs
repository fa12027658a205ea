using Content.InterfaceArt.Pieces;
using Engine.Canvas;
using Engine.Text;

namespace Varrow.Interface;

/// <summary>A health bar, which shows for a moment how much was just lost.</summary>
public sealed class HealthBarView : Component
{
    public static readonly Vector2 Size = new(560, 68);

    /// <summary>Width at the right end of the bar that is kept for its numbers.</summary>
    private const float ValueWidth = 128;

    /// <summary>Seconds for which lost health stays visible, and the share of the bar by which it then shrinks in a second.</summary>
    private const float GhostHoldSeconds = .45f, GhostDrainPerSecond = .55f;

    private Image fill = null!, ghost = null!;
    private Label value = null!;
    private double holdUntil;

    public Box Box { get; private set; } = null!;

    public static HealthBarView Create(Box parent)
    {
        var plate = parent.Plate("HealthBar", PlateKind.Card, scale: 1.6f);
        var bar = plate.Add<HealthBarView>();
        bar.Box = plate.Box;
        var trough = plate.Box.Plate("Trough", PlateKind.Input, scale: 3);
        trough.Box.Fill(new(20), new(ValueWidth + 20, 20));
        bar.ghost = Bar("Ghost", new(.78f, .5f, .42f, .8f));
        bar.fill = Bar("Fill", UiFactory.Blood);
        bar.value = plate.Box.Label("Value", "", TextRole.Emphasis, 24, alignment: TextAlignment.Right);
        bar.value.Style = bar.value.Style with { Wraps = false };
        bar.value.Box.Place(anchor: new(1, .5f), itsPivot: new(1, .5f), at: new(-22, 0), size: new(110, Size.Y - 16));
        return bar;

        Image Bar(string name, Colour colour)
        {
            var image = trough.Box.Image(name, StoneBronzeUiTheme.Skin.Sprite("barFill"), colour);
            image.Fill = ImageFill.FromLeft;
            image.Box.Fill(4);
            return image;
        }
    }

    public void Show(float current, float maximum)
    {
        var share = maximum > 0 ? Math.Clamp(current / maximum, 0, 1) : 0;
        if (share < fill.Amount) holdUntil = Clock.RealNow + GhostHoldSeconds;
        fill.Amount = share;
        if (share > ghost.Amount) ghost.Amount = share;
        LocalizedText.SetLiteral(value, $"{Whole(current)} / {Whole(maximum)}");

        // Tiny errors of a calculation don't count.
        static float Whole(float health) => MathF.Max(0, MathF.Ceiling(health - .001f));
    }

    /// <summary>Brightens the bar, fully at an amount of 1.</summary>
    public void Flash(float amount) => fill.Colour = Colour.Mix(UiFactory.Blood, new(1, .86f, .78f), .8f * amount);

    protected override void OnUpdate()
    {
        if (ghost.Amount > fill.Amount && Clock.RealNow >= holdUntil)
            ghost.Amount = Smooth.Toward(ghost.Amount, fill.Amount, GhostDrainPerSecond * Clock.RealDelta);
    }
}
