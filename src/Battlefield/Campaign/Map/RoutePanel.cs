using Battlefield.Battles;
using Battlefield.Campaign.Mountains;
using Battlefield.Economy;
using Battlefield.Scenes;
using Content.InterfaceArt.Pieces;

namespace Battlefield.Campaign;

/// <summary>
/// The list of all villages in the order of the road: a strip along the foot of a phone, a column in the corner of a wide screen. The
/// next village has the largest row. Where there isn't room for all, the player scrolls.
/// </summary>
public static class RoutePanel
{
    /// <summary>
    /// Space between the rows, and heights of the rows: for the next village, for the tutorial of a new player, and for all others.
    /// </summary>
    private const float Gap = 7, NextHeight = 104, LessonHeight = 90, OtherHeight = 79;

    /// <summary>Returns the list as high as all of its rows.</summary>
    /// <param name="enter">Called with the scene of the village that was pressed.</param>
    public static Box Build(Box safeArea, IReadOnlyList<VillageProgress> standings, Action<string> enter)
    {
        var route = safeArea.Group("Campaign Route");
        var rows = route.Group("Rows");
        route.MakeScrollable(rows).WheelStep = OtherHeight + Gap;
        // A row grows a little under the mouse.
        route.Get<ClipBox>()!.Beyond = new(Gap);
        var rail = route.Group("Rail").AtSide(right: true, 4);
        rail.Position = new(5, 0);
        ScrollIndicator.On(rail, route.Get<ScrollView>()!, StoneBronzeUiTheme.Chalk);
        // A player who hasn't won anything yet finds the tutorial at the top.
        var isNew = IsNew(standings);
        if (isNew) AddTutorial(VillageProgress.Open, LessonHeight, 30);
        for (var i = 0; i < CampaignVillage.All.Length; i++)
        {
            var scene = BattleTable.Campaign[i].Scene;
            var (standing, isNext) = (standings[i], standings[i] == VillageProgress.Open);
            var height = isNext ? NextHeight : OtherHeight;
            var row = AddRow(rows, CampaignVillage.All[i].Name, height, standing, isNext ? 34 : 26, () => enter(scene), CampaignVillage.UnlockText(i));
            row.Image("Stage", StageSign.Of(i + 1), standing == VillageProgress.Locked ? new(.8f, .79f, .77f, .7f) : null)
                .Box.Place(new(0, .5f), new(.5f), new(60, 0), new(height * .74f));
        }
        if (!isNew) AddTutorial(VillageProgress.Won, OtherHeight, 23);
        route.ExtraSize = rows.ExtraSize = new(0, rows.Down(Gap));
        return route;

        void AddTutorial(VillageProgress standing, float height, float fontSize)
        {
            // Nothing records whether the player has been through it.
            var row = AddRow(rows, "Tutorial", height, standing, fontSize, () => enter(BattleScenes.Tutorial), onceWon: "OPEN");
            row.Sign("battleIcons/banner", new(0, .5f), new(60, 0), height * .74f);
        }
    }

    /// <summary>Whether the player begins with the tutorial, whose row then is the first.</summary>
    public static bool BeginsWithTutorial(IReadOnlyList<VillageProgress> standings)
    {
        // A player who has ever earned points knows the game, even if he has spent them all.
        var record = PlayerRecord.Instance;
        return IsNew(standings) && record.MetaPoints == 0 && record.StatUpgrades.Values.All(static upgrade => upgrade.Level == 0);
    }

    private static bool IsNew(IReadOnlyList<VillageProgress> standings) => standings[0] != VillageProgress.Won;

    /// <param name="unlockText">Text that appears when the player presses the locked row.</param>
    /// <param name="onceWon">Text on the button from the first victory on.</param>
    private static Box AddRow(
        Box rows, string name, float height, VillageProgress standing, float fontSize, Action enter, string unlockText = "", string onceWon = "REPLAY")
    {
        var unlocked = standing != VillageProgress.Locked;
        var card = rows.Plate(name, unlocked ? PlateKind.Card : PlateKind.MutedCard, standing == VillageProgress.Open ? 1.4f : 1.8f);
        card.Box.ExtraSize = new(0, height);
        var button = card.Tappable(enter);
        button.Interactable = unlocked;
        card.Box.Image("State Rail", null, unlocked ? StoneBronzeUiTheme.Bronze : StoneBronzeUiTheme.MutedInk)
            .Box.Place(new(0, .5f), new(0, .5f), new(13, 0), new(5, height - 26));
        card.Box.Label("Name", name, TextRole.Emphasis, fontSize, unlocked ? null : StoneBronzeUiTheme.MutedInk, TextAlignment.Left)
            .OneLine().Box.Fill(new(108, 0), new(212, 0));

        var surface = card.Box.Plate("Action Surface", PlateKind.Primary, standing == VillageProgress.Open ? 1.5f : 2.2f);
        surface.Box.Place(new(1, .5f), new(1, .5f), new(-13, 0), new(standing == VillageProgress.Open ? 196 : 150, height - 20));
        (surface.TakesPointers, surface.Enabled) = (false, unlocked);
        surface.Box.Label("Action", standing == VillageProgress.Won ? onceWon : unlocked ? "OPEN" : "", TextRole.Emphasis, fontSize * .82f,
            StoneBronzeUiTheme.ActionLight).OneLine().Box.Fill(new(12, 4), new(12, 4));
        var status = surface.Box.Label("Status", "LOCKED", TextRole.Caption, 19, StoneBronzeUiTheme.MutedInk).OneLine(.6f * 19);
        status.Box.Fill(new(-40, 0), default);
        status.Owner.SetActive(!unlocked);
        button.DisabledTapped += () => LocalizedText.Set(status, unlockText);
        return card.Box;
    }
}
