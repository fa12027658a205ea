using Battlefield.Match;

namespace Battlefield.Hud;

/// <summary>Shows one village of a match: who leads it, and how many of its houses are left. Pressing it moves the view there.</summary>
public sealed class VillagePlaque
{
    public static readonly Vector2 Size = new(292, 104);

    private readonly Label name, houses;
    private readonly Image pennant, house, fill;
    private readonly FadeGroup fade;
    private VillageStanding? shown;

    public VillagePlaque(Box parent)
    {
        Box = parent.Group("Village");
        Box.ExtraSize = Size;
        fade = Box.Add<FadeGroup>();
        Press = Box.Image("Target", null, Colour.Clear).Tappable();
        var inside = Press.Lifted = Box.Group("Inside");
        pennant = inside.Image("Pennant", null, Colour.White);
        pennant.Box.Place(Anchor.Left, Anchor.Left, new(16, 0), new(12, 72));
        house = inside.Sign("routeIcons/Village", Anchor.Left, new(66, -2), 58);
        houses = inside.Label("Houses", "", TextRole.Heading, 46, alignment: TextAlignment.Left);
        houses.Box.Place(Anchor.Left, Anchor.Left, new(104, -14), new(72, 54));
        houses.OneLine(26).CanWarn();
        name = inside.Label("Name", "", TextRole.Emphasis, 24, alignment: TextAlignment.Left);
        name.Box.Place(Anchor.Left, Anchor.Left, new(106, 26), new(Size.X - 120, 32));
        name.OneLine(15).CanWarn();
        var bar = inside.Image("Bar", null, StoneBronzeUiTheme.Ink.Faded(.25f)).Box.Place(Anchor.Left, Anchor.Left, new(178, -14), new(98, 14));
        fill = bar.Image("Fill", null, Colour.White);
    }

    public Box Box { get; }

    public Button Press { get; }

    public void Present(in VillageStanding now)
    {
        if (shown == now) return;
        shown = now;
        var shareLeft = Math.Clamp(now.Houses / MathF.Max(now.MaxHouses, 1), 0, 1);
        houses.Text = $"{MathF.Ceiling(now.Houses):F0}";
        houses.Warn(shareLeft <= .25f ? 1 : now.Flash);
        house.Box.Scale = new(1 + .3f * now.Flash);
        pennant.Colour = fill.Colour = now.Side;
        fill.Box.AnchorHigh = new(shareLeft, 1);
        fade.Alpha = now.HasFallen || now.Leader.Presence == Presence.Gone ? .45f : 1;
        if (now.Leader is { Presence: Presence.Lost, SecondsLeft: > 0 and var seconds })
            LocalizedText.Set(name, $"Away: {seconds} s left");
        else LocalizedText.Set(name, now.Name);
        name.Warn(now.Leader.Presence == Presence.Lost ? 1 : 0);
    }
}

/// <summary>How a village of a match stands.</summary>
/// <param name="Name">Name of its leader, as the player at this machine knows him.</param>
/// <param name="Side">Colour of the leader's side.</param>
/// <param name="Flash">1 right after the village was damaged, fading to 0.</param>
public readonly record struct VillageStanding(
    string Name, Colour Side, float Houses, float MaxHouses, float Flash, Participant Leader)
{
    public bool HasFallen => Houses <= 0;
}
