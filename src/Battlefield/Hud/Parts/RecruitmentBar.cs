using Battlefield.Forces;
using Battlefield.Match.Tables;
using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>
/// The part of the dock that recruits warriors: a button for each trade, how many a tap sends, the recall, and the village's gold.
/// </summary>
public sealed class RecruitmentBar
{
    /// <summary>Height of the whole bar, and how far above its lower edge its middle line runs.</summary>
    public const float Height = 214, Lift = 96;

    /// <summary>
    /// Units from the bar's middle to the plates at both sides, and from its middle line up or down to the two small ones at the left.
    /// </summary>
    private const float SideOffset = 400, SmallOffset = 73.5f;

    private static readonly Vector2 RowSize = new(580, 282), SmallSize = new(190, 135), TallSize = new(190, 282);

    private readonly Box row, batch, recall, chest;
    private readonly Label batchText;
    private readonly RecruitButton[] roles;
    private int shownBatch;

    public RecruitmentBar(Box dock)
    {
        Box = dock.Group("Recruitment");
        row = Box.Group("Buttons");
        roles = [.. WarriorRow.All.Select(warrior => new RecruitButton(row, warrior.Type.Key(), warrior.Caption))];
        var batchPlate = Box.Plate("Mult", PlateKind.Card);
        (batch, Batch) = (batchPlate.Box, batchPlate.Tappable());
        batchText = batch.Label("Text", "", TextRole.Heading, 58);
        batchText.Box.Place(Anchor.Top, Anchor.Top, new(0, -6), new(176, 76));
        var recallPlate = Box.Plate("Recall", PlateKind.Card);
        (recall, Recall) = (recallPlate.Box, recallPlate.Tappable());
        recall.Sign("battleIcons/horn", Anchor.Top, new(0, -46), 70);
        Caption(batch, "PER TAP");
        Caption(recall, "RECALL");
        foreach (var button in (ReadOnlySpan<Button>)[Batch, Recall]) StoneBronzeUiTheme.ApplyButton(button, PlateKind.Card);
        batchPlate.Colour = recallPlate.Colour = BattleHud.PlateTint;
        Chest = new(Box);
        chest = Chest.Box;

        static void Caption(Box parent, string english)
        {
            var caption = parent.Label("Caption", english, TextRole.Narrow, 34);
            caption.Box.Place(Anchor.Bottom, Anchor.Bottom, new(0, 8), new(176, 42));
            caption.OneLine(24);
        }
    }

    public Box Box { get; }

    public Button Batch { get; }

    public Button Recall { get; }

    public IReadOnlyList<RecruitButton> Roles => roles;

    public VillageChest Chest { get; }

    public void Present(int batchSize, ReadOnlySpan<RecruitState> states)
    {
        if (shownBatch != batchSize) batchText.Text = $"x{shownBatch = batchSize}";
        for (var i = 0; i < roles.Length; i++) roles[i].Present(states[i]);
    }

    public void Lay(bool portrait)
    {
        var scale = portrait ? 1 : CommandDockLayout.LandscapeCardScale;
        Card(row, default, RowSize);
        Card(batch, new(-SideOffset, SmallOffset), SmallSize);
        Card(recall, new(-SideOffset, -SmallOffset), SmallSize);
        Card(chest, new(SideOffset, 0), TallSize);
        const float spacing = 10;
        foreach (var role in roles) role.Box.ExtraSize = new((RowSize.X - spacing * (roles.Length - 1)) / roles.Length, RowSize.Y);
        BoxLayout.Across(row, spacing);
        UiFactory.FitAlike(24, RecruitButton.FontSize, [.. roles.Select(static role => role.Name)]);

        void Card(Box box, Vector2 at, Vector2 size)
        {
            box.Place(Anchor.Bottom, Anchor.Middle, at * scale + new Vector2(0, Lift), size);
            box.Scale = new(scale);
        }
    }

    public void Place(Vector2 at) => Box.Place(Anchor.Bottom, Anchor.Middle, at, new(2 * (SideOffset + SmallSize.X / 2), Height));
}
