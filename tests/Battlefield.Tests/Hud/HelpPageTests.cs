using Battlefield.Campaign.Story;
using Battlefield.Hud;
using Engine;
using Engine.Canvas;

namespace Battlefield.Tests.Hud;

/// <summary>The narrator's page, which is open from the start for beginners and on request for all players.</summary>
public sealed class HelpPageTests
{
    private static readonly NarrativeLine Reference = new(NarrativeBeat.MapTactic, "Tactic", "Spread your towers.");

    private readonly BattleHud hud;

    public HelpPageTests()
    {
        _ = new Field();
        hud = new();
        hud.Lay(1920, 1080);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_page_stays_open_or_closed_until_the_player_presses_the_button(bool isOpen)
    {
        CampaignNarrativeHelpView help = new(hud, expanded: isOpen);
        for (var presses = 0; presses < 2; presses++)
        {
            Tell(help, NarrativeBeat.SelectTower);
            Field.Run((float)CampaignNarrativeDirector.ReadingSeconds + 1);
            Tell(help, NarrativeBeat.TowerBuilt, 40);
            Assert.Equal(isOpen, help.IsShown);
            hud.Help.Click();
            isOpen = !isOpen;
        }
    }

    /// <summary>A page is hidden while the player aims, so the button once seemed dead, and closed the page unseen.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_help_button_shows_the_page_to_a_player_who_aims(bool wasOpen)
    {
        CampaignNarrativeHelpView help = new(hud, expanded: wasOpen);
        Tell(help, NarrativeBeat.Arrival);
        hud.IsAiming = true;
        hud.Help.Click();
        hud.IsAiming = false;
        help.Refresh();
        Assert.True(help.IsShown);
    }

    [Fact]
    public void News_marks_the_button_and_leaves_a_player_on_the_page_to_which_he_turned_back()
    {
        CampaignNarrativeHelpView help = new(hud, expanded: true);
        Tell(help, NarrativeBeat.Arrival);
        Tell(help, NarrativeBeat.TowerBuilt, 40);
        help.Previous();
        Assert.False(IsMarked());
        Tell(help, NarrativeBeat.TowerLost, 75);
        Assert.True(IsMarked());
        Assert.Contains(Find.All<Label>(), static label => label.Text.Contains(nameof(NarrativeBeat.Arrival)));
        help.Next();
        help.Next();
        Assert.False(IsMarked());

        bool IsMarked() => hud.Help.Transform.Child("gem")!.Owner.ActiveSelf;
    }

    [Fact]
    public void A_text_that_is_too_long_for_a_low_window_needs_no_scrolling()
    {
        const float height = 400;
        var card = hud.Narration;
        card.Present("STONE BY STONE", "Tap BUILDER, ARCHER and SWORD once each. When all three reach this ruin, it becomes your watchtower.", false, 2, 2);
        card.Box.Owner.SetActive(true);
        card.Lay(new(0, 0, 1100, height), 1);
        var story = Find.All<Label>().Single(static label => label.Name == "Story");
        Assert.InRange(story.Box.Size.Y, 1, story.Box.Parent!.Size.Y + .5f);
        Assert.InRange(card.Box.Size.Y, 1, height);
    }

    private static void Tell(CampaignNarrativeHelpView help, NarrativeBeat beat, int priority = 0) =>
        help.Present(new(new(beat, "Title", $"{beat}"), priority, persistent: priority == 0), Reference, isAvailable: true);
}
