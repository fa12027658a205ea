using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using Roguelike.Feel;

namespace Roguelike.Tests.Feel;

public sealed class DamagePopupTests : FeelScene
{
    [Fact]
    public void Hits_that_follow_each_other_share_a_number_where_the_first_one_landed()
    {
        Hit(default, 10);
        Pass(.3f);
        Hit(new(.8f, 0, 0), 15);
        Pass(.3f);
        Assert.Equal(["25"], Shown());
        // Near the second hit, but not near the first one.
        Hit(new(1.6f, 0, 0), 5);
        Assert.Equal(["25", "5"], Shown());
    }

    [Fact]
    public void A_late_hit_gets_a_number_of_its_own_and_hurries_the_old_one_off()
    {
        Hit(default, 10);
        Pass(.46f);
        Hit(default, 12.5f);
        Assert.Equal(["10", "12"], Shown());
        Pass(.2f);
        Assert.Equal(["12"], Shown());
    }

    /// <summary>The fading number of an earlier blow once covered that of the last one.</summary>
    [Fact]
    public void The_number_of_the_last_hit_lies_in_front_of_the_others()
    {
        Hit(default, 10);
        Hit(new(1, 0, 0), 20);
        Assert.Equal(["20", "10"], FromTheFront());
        Hit(default, 5);
        DamagePopup.Spawn(default, 3, crit: false, hostileHit: true, bleed: true);
        Assert.Equal(["15", "20", "3"], FromTheFront());

        static string[] FromTheFront()
        {
            var lines = Find.All<PopupText>().OrderByDescending(static line => line.SortingOrder).ToArray();
            Assert.All(lines.Chunk(2), static pair => Assert.Equal(("Text", "Shadow"), (pair[0].Name, pair[1].Name)));
            return [.. lines.Chunk(2).Select(static pair => pair[0].Text)];
        }
    }

    [Fact]
    public void Wounds_of_foes_of_friends_and_slow_ones_are_counted_apart()
    {
        Hit(default, 10);
        DamagePopup.Spawn(default, 10, crit: false, hostileHit: false);
        DamagePopup.Spawn(default, 10, crit: false, hostileHit: true, bleed: true);
        DamagePopup.Spawn(default, .6f, crit: false, hostileHit: true);
        Assert.Equal(["10", "10", "10"], Shown());
    }

    [Fact]
    public void Heavy_hits_show_large_damage_numbers()
    {
        DamagePopup.Spawn(default, 1000, crit: true, hostileHit: true);
        Pass(.2f);
        Assert.Equal(.175f, Texts().First(static text => text.Text.Contains("1000")).CharacterSize, 3);
    }

    [Fact]
    public void A_shadow_stays_as_close_to_its_letters_when_the_view_is_pushed_near()
    {
        var view = new SceneObject("View") { Tag = Camera.MainTag }.Add<Camera>();
        view.Transform.Position = new(0, 0, -20);
        Hit(default, 10);
        Pass(.2f);
        var far = Gap();
        view.Transform.Position = new(0, 0, -1);
        Pass(.02f);
        Assert.Equal(far, Gap(), 3);

        static float Gap()
        {
            var text = Texts().Single();
            var shadow = Find.All<PopupText>().Single(static text => text.Name == "Shadow");
            return Vector3.Distance(text.Transform.Position, shadow.Transform.Position) / text.CharacterSize;
        }
    }

    [Fact]
    public void A_repeated_popup_text_stays_and_others_appear_above_it()
    {
        DamagePopup.SpawnText(default, "PARRY", Colour.White);
        Pass(.7f);
        DamagePopup.SpawnText(new(1, 0, 0), "PARRY", Colour.White);
        DamagePopup.SpawnText(default, "GUARD BROKEN", Colour.White);
        Pass(.5f);
        Assert.Equal(["GUARD BROKEN", "PARRY"], Shown().Order());
        var heights = Texts().OrderBy(text => text.Text).Select(text => text.Transform.Position.Y).ToArray();
        Assert.True(heights[0] > heights[1] + .2f);
    }

    /// <summary>The third text once evaded the second one by covering the first.</summary>
    [Fact]
    public void Texts_high_in_the_picture_never_cover_each_other()
    {
        var view = new SceneObject("View") { Tag = Camera.MainTag }.Add<Camera>();
        view.Transform.Position = new(0, 0, -8);
        string[] messages = ["CALLED OUT", "CHALLENGED", "THE FIELD IS YOURS"];
        foreach (var message in messages) DamagePopup.SpawnText(new(0, 2, 0), message, Colour.White);
        Pass(.1f);
        var texts = Texts().OrderBy(static text => text.Transform.Position.Y).ToArray();
        Assert.Equal(messages.Length, texts.Length);
        foreach (var (lower, upper) in texts.Zip(texts.Skip(1)))
            Assert.True(
                upper.Transform.Position.Y - lower.Transform.Position.Y >= upper.Bounds.Extents.Y + lower.Bounds.Extents.Y,
                $"{upper.Text} covers {lower.Text}.");
    }

    /// <summary>A new text is larger for a moment. It once stood far above the fight until it had shrunk, and then jumped down.</summary>
    [Fact]
    public void A_new_text_appears_where_it_stays()
    {
        var view = new SceneObject("View") { Tag = Camera.MainTag }.Add<Camera>();
        view.Transform.Position = new(0, 0, -8);
        foreach (var message in (string[])["ON THE SCENT", "BORZ"]) DamagePopup.SpawnText(default, message, Colour.White);
        Pass(.2f);
        DamagePopup.SpawnText(new(-2.2f, 0, 0), "DEFLECTED", Colour.White);
        Pass(.02f);
        var first = Height();
        Pass(.2f);
        Assert.Equal(first, Height(), .1f);

        static float Height() => Texts().Single(static text => text.Text == "DEFLECTED").Transform.Position.Y;
    }

    /// <summary>Numbers above the hero once drove the calls of four boons onto the same spot.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Texts_cover_numbers_rather_than_each_other(int seed)
    {
        Dice dice = new(seed);
        var view = new SceneObject("View") { Tag = Camera.MainTag }.Add<Camera>();
        view.Transform.Position = new(0, 0, -8);
        string[] messages = ["DEBT PAID", "ILLI", "CH'IR", "YAKH +12%"];
        foreach (var message in messages) DamagePopup.SpawnText(new(0, -1.5f, 0), message, Colour.White);
        for (var height = -3f; height <= 2; height += .25f)
            for (var x = -1; x <= 1; x++) Hit(new(x + dice.Around(.2f), height, height), 50);
        Pass(.15f);
        var texts = Texts().Where(text => messages.Contains(text.Text)).OrderBy(static text => text.Transform.Position.Y).ToArray();
        Assert.Equal(messages.Length, texts.Length);
        foreach (var (lower, upper) in texts.Zip(texts.Skip(1)))
            Assert.True(
                upper.Transform.Position.Y - lower.Transform.Position.Y >= upper.Bounds.Extents.Y + lower.Bounds.Extents.Y,
                $"{upper.Text} covers {lower.Text}.");
        var numbers = Find.All<PopupText>().Where(static line => int.TryParse(line.Text, out _));
        Assert.True(numbers.Max(static line => line.SortingOrder) < texts.Min(static text => text.SortingOrder), "A number crosses a word.");
    }

    /// <summary>A hit stop holds new texts while they are larger. Two of them then covered each other for as long as it lasted.</summary>
    [Fact]
    public void New_texts_never_cover_each_other()
    {
        var view = new SceneObject("View") { Tag = Camera.MainTag }.Add<Camera>();
        view.Transform.Position = new(0, 1, -8);
        for (var seed = 0; seed < 30; seed++)
        {
            Chance.Seed(seed);
            for (var i = 0; i < 4; i++) Hit(new(Chance.Between(-1.5f, 1.5f), Chance.Between(0, 2), 0), 50);
            foreach (var message in (string[])["DEBT PAID", "CH'IR", "BORZ", "ON THE SCENT"])
                DamagePopup.SpawnText(new(0, 1, 0), message, Colour.White);
            Pass(.01f);
            var texts = Texts().Where(static text => text.Text.Any(char.IsLetter)).ToArray();
            Assert.Equal(4, texts.Length);
            foreach (var text in texts)
                foreach (var other in texts)
                {
                    var gap = MathF.Abs(text.Transform.Position.Y - other.Transform.Position.Y);
                    // The letters fill about two thirds of a line's height.
                    Assert.True(
                        text == other || gap > .7f * (text.Bounds.Extents.Y + other.Bounds.Extents.Y), $"{text.Text} covers {other.Text}.");
                }
            DamagePopup.Clear();
            Pass(.02f);
        }
    }

    private static void Hit(Vector3 at, float amount) => DamagePopup.Spawn(at, amount, crit: false, hostileHit: true);

    private static IEnumerable<PopupText> Texts() => Find.All<PopupText>().Where(text => text.Name == "Text");

    private static string[] Shown() => [.. Texts().Select(text => text.Text).Order(StringComparer.Ordinal)];
}
