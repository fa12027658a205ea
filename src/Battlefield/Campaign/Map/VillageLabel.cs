using Battlefield.Battles;
using Battlefield.Campaign.Mountains;
using Content.InterfaceArt.Pieces;

namespace Battlefield.Campaign;

/// <summary>The sign under a village on the map: its name on stone, its state on a ribbon.</summary>
public sealed class VillageLabel : Component
{
    /// <summary>Scale of the next village's sign.</summary>
    private const float NextScale = 1.24f;

    private static readonly Colour OpenColour = new(.18f, .28f, .15f), LockedColour = new(.25f, .23f, .2f);

    public Vector3 Village { get; private set; }

    public static Vector2 SizeFor(bool compact) => compact ? new(78, 46) : new(132, 54);

    /// <param name="compact">
    /// Whether the sign shows the village's number instead of its name, as on phones, where names would hide the land.
    /// </param>
    public static VillageLabel Build(Box canvas, int village, VillageProgress standing, bool compact, Action<string> enter)
    {
        var (place, scene) = (CampaignVillage.All[village], BattleTable.Campaign[village].Scene);
        var unlocked = standing != VillageProgress.Locked;
        var sign = canvas.Group(scene).Place(default, new(.5f, 1), default, SizeFor(compact));
        if (standing == VillageProgress.Open) sign.Scale = new(NextScale);
        var badge = sign.Plate("Badge", PlateKind.Note, compact ? 4 : 3.4f);
        badge.Colour = unlocked ? OpenColour : LockedColour;
        badge.Box.Place(new(.5f, 0), new(.5f, 0), default, compact ? new(78, 19) : new(108, 25));
        var name = compact ? sign.Image("Stage", StageSign.Of(village + 1), unlocked ? null : new(.78f, .77f, .78f))
            : sign.Plate("Name", unlocked ? PlateKind.Card : PlateKind.MutedCard, 2.6f);
        if (compact) name.Box.Place(new(.5f, 1), new(.5f, 1), default, new(31));
        else
        {
            name.Box.Row(0, 32);
            name.Box.Label("Text", place.Name, TextRole.Emphasis, 15.5f, unlocked ? null : StoneBronzeUiTheme.MutedInk).OneLine()
                .Box.Fill(new(9, 2), new(9, 2));
        }
        name.TakesPointers = badge.TakesPointers = true;
        var button = sign.Add<Button>();
        (button.Target, button.Lifted, button.Interactable) = (name, name.Box, unlocked);
        var symbol = badge.Box.Group("State").Add<MapStateSymbol>();
        symbol.Configure(!unlocked);
        symbol.Colour = StoneBronzeUiTheme.Chalk;
        symbol.Box.Place(new(0, .5f), new(0, .5f), new(compact ? 15 : 21, 0), new(compact ? 9 : 12));
        var status = badge.Box.Label("Status", unlocked ? "OPEN" : "LOCKED", TextRole.Emphasis, compact ? 9 : 11.5f, StoneBronzeUiTheme.Chalk)
            .OneLine(6.5f);
        status.Box.Fill(new(compact ? 23 : 33, 0), new(compact ? 11 : 6, 0));
        button.DisabledTapped += () =>
        {
            LocalizedText.Set(status, CampaignVillage.UnlockText(village));
            // The text is longer, and takes the place of the lock.
            symbol.Owner.SetActive(false);
            status.Box.Fill(new(11, 0), new(11, 0));
        };
        button.Clicked += () => enter(scene);
        var label = sign.Add<VillageLabel>();
        label.Village = place.Ground;
        return label;
    }
}
