using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>Shows how a match between villages stands: all villages side by side, the player's own first, and whether it is day.</summary>
public sealed class MatchStandings
{
    private const int Columns = 2;

    private const float SkyWidth = 92, Margin = 4;

    private readonly Image sky;
    private readonly Label lastNight;
    private int countdown;

    public MatchStandings(Box parent, int villages)
    {
        var plate = parent.Plate("Standings", PlateKind.Panel);
        plate.Colour = BattleHud.PlateTint;
        Box = plate.Box;
        var rows = (villages + Columns - 1) / Columns;
        Size = new(Columns * VillagePlaque.Size.X + SkyWidth + 2 * Margin, rows * VillagePlaque.Size.Y);
        Plaques = [.. Enumerable.Range(0, villages).Select(_ => new VillagePlaque(Box))];
        for (var i = 0; i < villages; i++)
            Plaques[i].Box.At(
                Margin + i % Columns * VillagePlaque.Size.X, i / Columns * VillagePlaque.Size.Y, VillagePlaque.Size.X, VillagePlaque.Size.Y);
        for (var column = 1; column <= Columns; column++)
            Box.Image("Line", null, StoneBronzeUiTheme.Ink.Faded(.22f)).Box
                .Place(Anchor.Left, Anchor.Middle, new(Margin + column * VillagePlaque.Size.X, 0), new(2, Size.Y - 48));
        var middle = -SkyWidth / 2 - Margin;
        sky = Box.Sign("battleIcons/sun", Anchor.Right, new(middle, 0), 64);
        lastNight = Box.Label("LastNight", "", TextRole.Narrow, 28);
        lastNight.Box.Place(Anchor.Right, Anchor.Middle, new(middle, -22), new(SkyWidth - 8, 48));
        lastNight.Style = lastNight.Style with { Wraps = true, LineSpacing = -20 };
        lastNight.BestFit(14);
        lastNight.Owner.SetActive(false);
    }

    public Box Box { get; }

    public Vector2 Size { get; }

    /// <summary>Plaques of the villages, in the order in which they are shown.</summary>
    public IReadOnlyList<VillagePlaque> Plaques { get; }

    public bool Night
    {
        set => sky.Sprite = StoneBronzeUiTheme.Skin.Sprite(value ? "battleIcons/moon" : "battleIcons/sun");
    }

    /// <summary>
    /// Shows below the sun how long it is until the last night, and then that it has begun, for a player who missed the notices.
    /// </summary>
    /// <param name="seconds">Seconds since then, below 0 before it; null in a battle without a last night.</param>
    public void ShowLastNight(double? seconds)
    {
        var isShown = seconds != null;
        if (lastNight.Owner.ActiveSelf != isShown)
        {
            lastNight.Owner.SetActive(isShown);
            sky.Box.Position = sky.Box.Position with { Y = isShown ? 24 : 0 };
            sky.Box.ExtraSize = new(isShown ? 44 : 64);
            countdown = -1;
        }
        var left = (int)Math.Ceiling(Math.Max(-(seconds ?? 0), 0));
        if (!isShown || countdown == left) return;
        countdown = left;
        if (left == 0) LocalizedText.Set(lastNight, "LAST NIGHT");
        else LocalizedText.SetLiteral(lastNight, $"{left / 60}:{left % 60:00}");
    }
}
