using System.Numerics;
using Battlefield.Economy;
using Battlefield.Hud;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Harness.Capture;
using Varrow.Interface;

namespace Battlefield.Tests.Hud;

/// <summary>
/// Checks every state of a battle's interface on screens of all shapes and in all languages. If this fails, players see text that is
/// cut off, covered or written over something else.
/// </summary>
public sealed class PageTests : IDisposable
{
    private static readonly BuffOffer[] Offers =
    [
        .. DefaultBuffs.Buffs.Select(static (buff, i) => new BuffOffer(buff.Name, i % 3 == 0 ? 999_999 : buff.BaseCost, i % 4 != 1, i % 5 / 5f)),
    ];

    private static readonly string[] Notices =
    [
        "Choose a tower or camp you can send them to", "A roused camp keeps raiding until you take it",
        "The last night: houses burn until one side is left", "Burn your rivals' houses. The last side standing wins",
        "Leave now and you lose. Press again to give up",
    ];

    public static TheoryData<int, int, UiLanguage> Screens => new(
        from size in new[] { (1920, 1080), (2400, 1080), (1080, 1920), (1080, 2340), (1600, 1400) }
        from language in UiLanguages.All
        select (size.Item1, size.Item2, language));

    public PageTests() => _ = new Field();

    public void Dispose() => UiLocalization.Select(UiLanguage.English);

    [Theory]
    [MemberData(nameof(Screens))]
    public void The_battle_interface_is_never_cut_off_or_covered(int width, int height, UiLanguage language)
    {
        Screen.Resize(width, height);
        UiLocalization.Select(language);
        BattleHud hud = new();
        foreach (var isShopOpen in (ReadOnlySpan<bool>)[false, true])
        {
            hud.TrayOpen = isShopOpen;
            Show(hud);
            Judge(hud, $"shop open: {isShopOpen}");
        }
        foreach (var notice in Notices)
        {
            hud.Answer(notice);
            Judge(hud, notice);
            var (low, high) = Find.First<AnnouncementBanner>()!.Get<Box>()!.OnScreen();
            var buttons = hud.Solid.Where(static part => part.Owner.Active).Select(static part => part.OnScreen());
            Assert.DoesNotContain(buttons, part => TextFlaws.AreOverlapping(low, high, part.Low, part.High));
        }
        RewardChoice choice = new(hud.Page);
        choice.Show([
            "<color=#0000FF>Rare Damage Boost</color>\nDuration: 240s\nDamage: x9.00",
            "<color=#00FF00>Uncommon Attack Speed Boost</color>\nDuration: 120s\nAtk Speed: x2.80",
            "<color=#FFEB04>Legendary Tower Mastery</color>\nDuration: 960s\nTower Dmg: x12.00\nTower Range: +20% (total cap +25%)\n"
                + "Tower Atk Spd: x11.00",
        ]);
        choice.Lay(width < height);
        Judge(hud, "loot");
        choice.Close();
        var question = LeaveQuestion.Ask(hud.Page, pauses: true, static () => { });
        Judge(hud, "question");
        question.Close();
        Game.Step();
        new GameOver(hud.Page, won: true).Present(23, (86, 1412.5f), (3, 11));
        Judge(hud, "end");
        BattleHud watched = new();
        Show(watched);
        watched.Compare(4);
        watched.ShowOnlooker("Your village has fallen. You can watch or leave");
        Judge(watched, "watched");
    }

    /// <summary>All kinds of buffs can run at once. If this fails, the player sees only the first few of them.</summary>
    [Theory]
    [InlineData(1280, 720, 1)]
    [InlineData(1280, 720, 4)]
    [InlineData(2340, 1080, 4)]
    [InlineData(768, 1024, 4)]
    [InlineData(1080, 2340, 1)]
    public void Every_running_buff_is_seen_whole_beside_notices(int width, int height, int villages)
    {
        Screen.Resize(width, height);
        BattleHud hud = new();
        if (villages > 1) hud.Compare(villages);
        hud.Lay(width, height);
        for (var count = 1; count <= DefaultBuffs.Buffs.Count; count++)
        {
            var running = DefaultBuffs.Buffs.Take(count).Select(static buff => new BuffSummary(buff.Name, "SPD -20%\nATK -10%  +2", 42, 60, 2));
            hud.Running.Present([.. running]);
            Judge(hud, $"{count} buffs");
            var column = hud.Running.Column.OnScreen();
            Assert.InRange(column.Low.Y, hud.NoticeEnd.Y, hud.BelowStatus.Y);
            Assert.InRange(column.Low.Y, hud.Running.Box.OnScreen().Low.Y - .01f, height);
        }
    }

    /// <summary>Small cards don't say what a buff does. If their box became narrower, the narrator's page beside it would move.</summary>
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(2400, 1080)]
    public void With_a_mouse_three_running_buffs_say_what_they_do(int width, int height)
    {
        Screen.Resize(width, height);
        Input.Press(Key.MouseLeft, true);
        Input.Press(Key.MouseLeft, false);
        Game.Step();
        BattleHud hud = new();
        hud.Lay(width, height);
        var edge = hud.Running.Box.OnScreen().High.X;
        hud.Running.Present([.. DefaultBuffs.Buffs.Take(3).Select(static buff => new BuffSummary(buff.Name, "SPD -20%", 42, 60))]);
        Assert.Equal(edge, hud.Running.Box.OnScreen().High.X, .01f);
        Assert.Equal(3, hud.Running.Column.Owner.GetAllInChildren<Label>().Count(static label => label.Text == "SPD -20%"));
        Judge(hud, "three buffs");
    }

    [Fact]
    public void A_notice_never_covers_the_answers_of_an_open_question()
    {
        BattleHud hud = new();
        var question = LeaveQuestion.Ask(hud.Page, pauses: false, static () => { });
        hud.Answer(Notices[0]);
        Assert.Equal(question.Transform, hud.Page.Transform.Children[^1]);
        question.Close();
    }

    /// <summary>The battle once lit up behind a question that had been answered, for as long as the upgrades were being built.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_question_stays_until_the_battle_is_left(bool canLeave)
    {
        var question = LeaveQuestion.Ask(new BattleHud().Page, pauses: true, () =>
        {
            if (canLeave) Game.Load("Field");
        });
        Find.All<Button>().Single(static button => button.Name == "Leave for upgrades").Click();
        Assert.Equal(canLeave, question.Owner.Active);
        Game.Step();
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void A_long_notice_stays_until_it_is_read()
    {
        BattleHud hud = new();
        hud.Answer("First choose a tower or camp to send them to");
        Field.Run(2.8f);
        Assert.NotEqual("", hud.CurrentNotice);
        Field.Run(.6f);
        Assert.Equal("", hud.CurrentNotice);
    }

    /// <summary>A match tells its aim once. A player who pressed a card at that moment never learnt it.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(3, false)]
    public void News_that_an_answer_interrupts_comes_again_unless_it_was_read(float secondsBefore, bool again)
    {
        const string Aim = "Burn your rival's houses before yours burn";
        BattleHud hud = new();
        hud.Tell(Aim, 6);
        hud.UpdateNotices();
        Field.Run(secondsBefore);
        Assert.Equal(Aim, hud.CurrentNotice);
        hud.Answer("Choose a tower or camp you can send them to");
        Field.Run(3.2f);
        hud.UpdateNotices();
        Assert.Equal(again ? Aim : "", hud.CurrentNotice);
    }

    /// <summary>
    /// Where there isn't room for all of the text, the player scrolls to the rest. If this fails, he sees half a line, or a mark lies
    /// on the page's buttons.
    /// </summary>
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1080, 2340)]
    [InlineData(540, 960)]
    public void A_page_of_advice_ends_with_a_whole_line_and_no_mark_lies_on_its_buttons(int width, int height)
    {
        Screen.Resize(width, height);
        BattleHud hud = new();
        Show(hud);
        var card = hud.Narration;
        card.Box.Owner.SetActive(true);
        card.Present("THE FIRST WATCH", string.Concat(Enumerable.Repeat("Send our people into the camp before it wakes. ", 12)), urgent: false, 2, 3);
        card.Lay(hud.FindNarrationArea(), hud.Scale);
        var story = card.Box.Owner.GetAllInChildren<Label>().Single(static label => label.Name == "Story");
        var lines = story.Transform.Parent!.Owner.Get<Box>()!.Size.Y / (story.PreferredSize.Y / 2);
        Assert.InRange(lines, 2, 12);
        Assert.Equal(MathF.Round(lines), lines, .01f);

        var half = AttentionMark.Side / 2 * MathF.Min(width, height) / 1080f;
        var mark = AttentionPlace.Find(new(-500, height / 2f, 1), Screen.Size, new(0, 0, width, height), new(half), 48, []);
        Assert.True(mark.X + half < card.Previous.Get<Box>()!.OnScreen().Low.X);
    }

    [Fact]
    public void From_nearby_a_page_of_advice_finds_room_beside_the_chosen_tower_within_its_ring()
    {
        Screen.Resize(1280, 720);
        BattleHud hud = new() { MustShowFirst = true, NarrationSubjects = [(new(280, -60), new(1000, 520))] };
        Show(hud);
        var card = hud.Narration;
        card.Box.Owner.SetActive(true);
        card.Present("THE FIRST WATCH", "Send our people into the camp before it wakes.", urgent: false, 1, 1);
        card.Lay(hud.FindNarrationArea(), hud.Scale);
        var (low, high) = card.Box.OnScreen();
        Assert.True(high.X < 460 || low.X > 820, $"It covers the tower from {low.X:f0} to {high.X:f0}.");
    }

    [Fact]
    public void A_page_of_advice_stays_in_a_nearly_square_window_while_the_shop_is_open()
    {
        Screen.Resize(1600, 1400);
        BattleHud hud = new() { TrayOpen = true };
        Show(hud);
        Assert.True(hud.FindNarrationArea().Width > 0);
    }

    /// <summary>
    /// Half of a screen is nearly square. The page once showed little more than its title there, and disappeared while a buff ran.
    /// </summary>
    [Theory]
    [InlineData(683, 700)]
    [InlineData(960, 1016)]
    [InlineData(1280, 1376)]
    public void In_half_a_screen_a_page_of_advice_is_read_whole(int width, int height)
    {
        Screen.Resize(width, height);
        BattleHud hud = new();
        hud.ShowHelp(isAvailable: true, hasNews: false, isUrgent: false);
        var advice = string.Concat(Enumerable.Repeat("Send our people into the camp before it wakes. ", 2));
        hud.Narration.Present("THE FIRST WATCH", advice, urgent: false, 2, 2);
        foreach (var running in (BuffSummary[][])[[], [new("Tower Damage Boost", "TDMG +50%", 42, 60, 2)]])
        {
            hud.Running.Present(running);
            hud.Lay(width, height);
            var room = hud.FindNarrationArea();
            Assert.True(hud.Narration.ShareSeen(room, hud.Scale) == 1, $"With {running.Length} buffs it has {room}.");
        }
    }

    /// <summary>
    /// The tower's ring once left the page only a corner, with room for its title and one line. In such a case the page may lie on the
    /// ring, but not on the walls within it.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, .3f)]
    [InlineData(1280, 720, .6f)]
    [InlineData(1920, 1080, .5f)]
    public void A_page_of_advice_is_read_whole_beside_a_chosen_tower_in_the_middle(int width, int height, float part)
    {
        Screen.Resize(width, height);
        var (middle, ring) = (Screen.Size / 2, part * height / 2);
        BattleHud hud = new()
            { MustShowFirst = true, NarrationSubjects = [(middle - new Vector2(ring, .8f * ring), middle + new Vector2(ring, .8f * ring))] };
        Show(hud);
        hud.Running.Present([new("Tower Damage Boost", "TDMG +50%", 42, 60, 2)]);
        hud.Lay(width, height);
        var card = hud.Narration;
        card.Present("THE FIRST WATCH", string.Concat(Enumerable.Repeat("Send our people into the camp before it wakes. ", 2)), urgent: false, 1, 1);
        var room = hud.FindNarrationArea();
        Assert.True(card.Holds(room, hud.Scale), $"It has {room}.");
    }

    /// <summary>Measured on a phone of 6 inches from corner to corner. A point is the 160th part of an inch.</summary>
    [Theory]
    [InlineData(1080, 2340)]
    [InlineData(2340, 1080)]
    public void On_a_phone_no_text_is_smaller_than_9_points(int width, int height)
    {
        Screen.Resize(width, height);
        Input.Touch(1, default, down: true);
        Input.Touch(1, default, down: false);
        Game.Step();
        BattleHud hud = new() { TrayOpen = true };
        Show(hud);
        for (var i = 0; i < 40; i++) Game.Step();
        var point = Screen.Size.Length() / 6 / 160;
        var texts = hud.Page.Owner.GetAllInChildren<Label>().Where(static label => label.Text.Length > 0)
            .Select(label => (label.Transform.Parent!.Name, label.Text, Size: label.LayoutResult.FontSize * Up(label.Box) / point));
        Assert.DoesNotContain(texts, static text => text.Size < 9);

        static float Up(Box box) => new Vector2(box.ToScreen.M21, box.ToScreen.M22).Length();
    }

    private static void Show(BattleHud hud)
    {
        hud.Status.Present(1240, 1500, 0, 17, 23, night: true);
        hud.Buttons.Present(4, muted: true);
        RecruitState[] states = [new(660), new(999_999, Affordable: false), new(6400, Available: false)];
        hud.Recruits.Present(5, [.. hud.Recruits.Roles.Select((_, role) => states[role % states.Length])]);
        hud.Recruits.Chest.Present(999_999, 1_250);
        hud.Shop.Present(Offers);
        hud.Running.Present([
            new("Tower Damage Boost", "TDMG +50%", 42, 60, 2), new("Attack Speed Boost", "ATK +40%", 3700, 4000),
            new("Stone Skin", "SPD -20%\nATK -10%  +2", 9.4f, 960),
        ]);
        hud.Abilities[0].Present(new(Ready: true, Selected: true));
        hud.Abilities[1].Present(new(Ready: false, Cooldown: .62f, Seconds: 28));
        hud.Lay(Screen.Width, Screen.Height);
        hud.Answer("First choose a tower or camp to send them to");
    }

    private static void Judge(BattleHud hud, string state)
    {
        for (var i = 0; i < 40; i++) Game.Step();
        var cut = hud.Page.Owner.GetAllInChildren<Label>().Where(static label => label.Text.Length > 0 && label.LayoutResult.Overflows);
        Assert.Empty(TextFlaws.Find(hud.Page).Concat(cut.Select(label => $"{state}, shortened: {label.Transform.Parent!.Name} \"{label.Text}\"")));
    }
}
