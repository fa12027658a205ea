using System.Numerics;
using Battlefield.Economy.Loot;
using Battlefield.Hud;
using Battlefield.Scenes;
using Battlefield.View;
using Engine;
using Engine.Canvas;
using Engine.Graphics;

namespace Battlefield.Tests.Hud;

/// <summary>Marks at the screen's edge, which lead to what happens outside the view.</summary>
public sealed class MarkTests
{
    public MarkTests()
    {
        Field.Open("Tutorial");
        Game.Step();
    }

    [Fact]
    public void One_mark_leads_to_all_that_a_boss_has_left_behind()
    {
        var eye = Find.First<CameraMove>()!;
        for (var i = 0; i < 5; i++)
        {
            SceneObject drop = new("Drop");
            drop.Transform.Position = eye.ViewFocusPosition + new Vector3(i, 0, 300);
            drop.Add<LootDrop>();
            drop.Add<LootFigure>();
        }
        for (var i = 0; i < 3; i++) Game.Step();
        Assert.Single(Marks(), static mark => mark.Owner.Active);
    }

    [Fact]
    public void No_mark_lies_on_the_cross_that_ends_aiming()
    {
        var (eye, ability) = (Find.First<CameraMove>()!, Find.First<BattleInterface>()!.Hud!.Abilities[0]);
        ability.Press.Click();
        for (var i = 0; i < 5; i++) Game.Step();
        Assert.True(ability.Cancel.Owner.Active);
        SceneObject raiders = new("Raiders");
        for (var turn = 0f; turn < MathF.Tau; turn += .05f)
        {
            raiders.Transform.Position = eye.ViewFocusPosition + 300 * new Vector3(MathF.Sin(turn), 0, MathF.Cos(turn));
            Report(raiders);
            var mark = Marks().Single().OnScreen();
            var cross = ability.Cancel.Get<Box>()!.OnScreen();
            Assert.False(mark.Low.X < cross.High.X && cross.Low.X < mark.High.X && mark.Low.Y < cross.High.Y && cross.Low.Y < mark.High.Y);
        }
    }

    /// <param name="middle">Where the page's middle is, as a share of the picture's width.</param>
    /// <param name="share">The page's width, as a share of the picture's; 0 for no page.</param>
    [Theory]
    [InlineData(1280, 720, .5f, .7f, 3)]
    [InlineData(540, 960, .5f, .7f, 3)]
    [InlineData(1280, 720, .74f, .35f, 3)]
    [InlineData(540, 960, .5f, 0, 5)]
    public void Marks_leave_the_middle_free_and_neither_cover_nor_pass_a_page_beside_them(int width, int height, float middle, float share, int count)
    {
        Screen.Resize(width, height);
        Game.Step();
        var hud = Find.First<BattleInterface>()!.Hud!;
        var page = hud.Narration.Box;
        page.Owner.SetActive(true);
        page.Place(new(middle, .5f), new(.5f), default, new(share * hud.Root.Size.X, .3f * hud.Root.Size.Y));
        for (var i = 0; i < count; i++) Report(FarTower());
        var marks = Marks().Select(static mark => mark.OnScreen()).ToArray();
        Assert.Equal(count, marks.Distinct().Count());
        Vector2 dock = new(0, hud.DockTop), seen = Screen.Size - dock;
        Assert.True(FreePlace.IsFree(dock + .31f * seen, .38f * seen, marks));
        var (low, high) = page.OnScreen();
        Assert.All(marks, mark => Assert.True(mark.High.Y <= low.Y || mark.Low.Y >= high.Y || mark.Low.X >= high.X));
        Assert.All(marks, mark => Assert.True(mark.Low.X >= 0 && mark.High.X <= width));
    }

    [Fact]
    public void A_mark_keeps_its_place_when_another_tower_is_hit()
    {
        Clock.FixedFrameSeconds = .05f;
        SceneObject first = FarTower(), second = FarTower();
        Report(first);
        var place = Marks()[0].Position;
        Report(second);
        Assert.Equal(place, Marks()[0].Position);
        // Meanwhile the first mark goes, and the second one moves up to the edge.
        for (var i = 0; i < 80; i++) Report(second);
        place = Marks()[1].Position;
        Report(first);
        Assert.Equal(place, Marks()[1].Position);
    }

    [Fact]
    public void A_mark_keeps_its_place_when_the_one_beside_it_has_just_gone()
    {
        Clock.FixedFrameSeconds = .05f;
        SceneObject first = FarTower(), second = FarTower();
        Report(first);
        Report(second);
        // Marks beat. The larger the first one is as it goes, the nearer it comes to the second.
        while (Marks()[0].Scale.X < 1.17f * Find.First<BattleInterface>()!.Hud!.Scale) Game.Step();
        var place = Marks()[1].Position;
        first.DestroyNow();
        Game.Step();
        Assert.Equal(place, Marks()[1].Position);
    }

    private static SceneObject FarTower()
    {
        SceneObject tower = new("Tower");
        tower.Transform.Position = Find.First<CameraMove>()!.ViewFocusPosition + new Vector3(500, 0, 0);
        return tower;
    }

    private static void Report(SceneObject hit)
    {
        Find.First<OffscreenAttentionIndicator>()!.Show(hit.Transform, AttentionIndicatorStyle.DamagedTower);
        Game.Step();
    }

    private static Box[] Marks() =>
        [.. Find.All<Box>(includeInactive: true).Where(static box => box.Owner.Name == "OffscreenAttentionIndicator")];
}
