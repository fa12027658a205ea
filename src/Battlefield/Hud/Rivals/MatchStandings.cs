using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>Shows how a match between villages stands: all villages side by side, the player's own first, and whether it is day.</summary>
public sealed class MatchStandings
{
    private const int Columns = 2;

    private const float SkyWidth = 92, Margin = 4;

    private readonly Image sky;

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
        sky = Box.Sign("battleIcons/sun", Anchor.Right, new(-SkyWidth / 2 - Margin, 0), 64);
    }

    public Box Box { get; }

    public Vector2 Size { get; }

    /// <summary>Plaques of the villages, in the order in which they are shown.</summary>
    public IReadOnlyList<VillagePlaque> Plaques { get; }

    public bool Night
    {
        set => sky.Sprite = StoneBronzeUiTheme.Skin.Sprite(value ? "battleIcons/moon" : "battleIcons/sun");
    }
}
