using Battlefield.Forces;
using Battlefield.Match.Tables;
using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>
/// The part of the dock that recruits warriors: a button for each trade, how many a tap sends, the recall, and the village's gold.
/// </summary>
public sealed class RecruitmentBar
{
    /// <summary>Height of the cards. At the left, two small ones stand above each other.</summary>
    public const float Height = 282;

    /// <summary>Width of the cards at both sides of the recruits, and the gaps: beside the recruits, between them, and between small cards.</summary>
    private const float SideWidth = 190, Gap = 15, RecruitGap = 10, SmallGap = 12;

    /// <summary>Width of three recruits, which fill an upright screen together with the cards beside them.</summary>
    private const float ThreeRecruits = 580;

    private readonly Box row;
    private readonly Label batchText;
    private readonly RecruitButton[] roles;
    private int shownBatch;

    public RecruitmentBar(Box dock)
    {
        Box = dock.Group("Recruitment");
        row = Box.Group("Buttons").Fill(new(SideWidth + Gap, 0), new(SideWidth + Gap, 0));
        roles = [.. WarriorRow.All.Select(warrior => new RecruitButton(row, warrior.Type.Key(), warrior.Caption))];
        Batch = Small("Mult", "PER TAP", up: 1);
        batchText = Batch.Get<Box>()!.Label("Text", "", TextRole.Heading, 58);
        batchText.Box.Place(Anchor.Top, Anchor.Top, new(0, -6), new(176, 76));
        Recall = Small("Recall", "RECALL", up: -1);
        Recall.Get<Box>()!.Sign("battleIcons/horn", Anchor.Top, new(0, -46), 70);
        Chest = new(Box);
        Chest.Box.Place(Anchor.Right, Anchor.Middle, new(-SideWidth / 2, 0), new(SideWidth, Height));

        // One of the two cards at the left, above or below the middle.
        Button Small(string name, string english, int up)
        {
            var plate = Box.Plate(name, PlateKind.Card);
            var height = (Height - SmallGap) / 2;
            plate.Box.Place(Anchor.Left, Anchor.Middle, new(SideWidth / 2, up * (height + SmallGap) / 2), new(SideWidth, height));
            var caption = plate.Box.Label("Caption", english, TextRole.Narrow, 34);
            caption.Box.Place(Anchor.Bottom, Anchor.Bottom, new(0, 8), new(176, 42));
            caption.OneLine(24);
            var button = plate.Tappable();
            StoneBronzeUiTheme.ApplyButton(button, PlateKind.Card);
            plate.Colour = BattleHud.PlateTint;
            return button;
        }
    }

    public Box Box { get; }

    public Button Batch { get; }

    public Button Recall { get; }

    public IReadOnlyList<RecruitButton> Roles => roles;

    public VillageChest Chest { get; }

    /// <summary>Width of the bar in units of the page.</summary>
    public float Width => Box.Size.X * Box.Scale.X;

    /// <summary>Returns the factor by which the cards are larger in landscape.</summary>
    public static float ScaleOn(bool portrait) => portrait ? 1 : 1.045f;

    public void Present(int batchSize, ReadOnlySpan<RecruitState> states)
    {
        if (shownBatch != batchSize) batchText.Text = $"x{shownBatch = batchSize}";
        for (var i = 0; i < roles.Length; i++) roles[i].Present(states[i]);
    }

    /// <summary>
    /// Sizes the cards, and returns the size of the bar. On an upright screen more than three recruits share the room of three; in landscape the
    /// shop gives way to them.
    /// </summary>
    public Vector2 Lay(bool portrait)
    {
        var width = (ThreeRecruits + RecruitGap) / (portrait ? roles.Length : 3) - RecruitGap;
        foreach (var role in roles) role.Box.ExtraSize = new(width, Height);
        var rowWidth = row.Across(RecruitGap);
        UiFactory.FitAlike(24, RecruitButton.FontSize, [.. roles.Select(static role => role.Name)]);
        Box.Scale = new(ScaleOn(portrait));
        return new(rowWidth + 2 * (Gap + SideWidth), Height);
    }
}
