using System.Numerics;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Battlefield.View;
using Engine;
using Engine.Graphics;

namespace Battlefield.Tests.View;

public sealed class OpeningViewTests : IDisposable
{
    public OpeningViewTests()
    {
        _ = new Field();
        BattleScenes.Register();
    }

    public void Dispose()
    {
        Game.Load("Field");
        Game.Step();
    }

    /// <summary>In this arena the ruin lies on another side of each village. One player in a duel once saw only half of his.</summary>
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 1024)]
    [InlineData(540, 960)]
    public void A_player_who_begins_sees_his_village_and_the_whole_of_the_first_ruin(int width, int height)
    {
        Screen.Resize(width, height);
        Game.Load("PvPCrossroads");
        Field.Run(.1f);
        var view = Find.First<CameraMove>()!;
        foreach (var village in Find.All<Village>())
        {
            Find.First<OpeningView>()!.Destroy();
            Game.Step();
            var home = village.Transform.Position;
            view.FocusOn(home);
            var opening = view.Add<OpeningView>();
            opening.Goal = Tower.FindNearestRuin(village)!.Transform.Position;
            Frames.Until(() => opening.HasEnded);
            Assert.InRange(ShareOf(home).X, .01f, .99f);
            Assert.InRange(ShareOf(home).Y, .25f, .85f);
            foreach (var side in (ReadOnlySpan<float>)[-5, 5])
            {
                Assert.InRange(ShareOf(opening.Goal + new Vector3(side, 0, 0)).X, 0, 1);
                Assert.InRange(ShareOf(opening.Goal + new Vector3(0, 0, side)).Y, .16f, .95f);
            }
        }

        Vector2 ShareOf(Vector3 place)
        {
            var seen = view.Camera.WorldToScreen(place);
            return new Vector2(seen.X, seen.Y) / Screen.Size;
        }
    }

    /// <summary>The view once went on to a ruin on the other side of the arena, and left the village behind.</summary>
    [Fact]
    public void A_player_who_returns_when_towers_stand_around_his_village_sees_it()
    {
        Game.Load("PvPArena");
        Field.Run(.1f);
        Find.First<OpeningView>()!.Destroy();
        Game.Step();
        var (view, village) = (Find.First<CameraMove>()!, Find.All<Village>()[1]);
        foreach (var tower in Find.All<Tower>())
            if (Vector3.Distance(tower.Transform.Position, village.Transform.Position) < 60) tower.Level.SetLevel(1);
        view.FocusOn(village.Transform.Position);
        var opening = view.Add<OpeningView>();
        opening.Goal = Tower.FindNearestRuin(village)!.Transform.Position;
        Frames.Until(() => opening.HasEnded);
        var seen = view.Camera.WorldToScreen(village.Transform.Position);
        Assert.InRange(seen.X / Screen.Width, .3f, .7f);
        Assert.InRange(seen.Y / Screen.Height, .3f, .7f);
    }

    [Fact]
    public void The_first_picture_of_a_battle_is_already_as_those_after_it()
    {
        Game.Load("Shatoy");
        Game.Step();
        Game.Step();
        var (eye, recruit) = (Camera.Main!.Transform, Find.First<BattleInterface>()!.Hud!.Recruits.Roles[0].Press);
        var first = eye.Position;
        // Nobody can be sent out before a place is chosen.
        Assert.Equal(RecruitButton.UnavailableTint, recruit.Target!.Tint);
        Game.Step();
        Assert.Equal(first, eye.Position);
    }

    /// <summary>In a small window the plates at the top nearly meet. The ruin to which a beginner is sent once lay half below them.</summary>
    [Theory]
    [InlineData("Tutorial")]
    [InlineData("Shatoy")]
    public void The_first_ruin_of_a_battle_is_not_covered_in_a_small_window(string battle)
    {
        Screen.Resize(1000, 700);
        Game.Load(battle);
        Field.Run(.1f);
        var opening = Find.First<OpeningView>()!;
        Frames.Until(() => opening.HasEnded);
        var roof = Find.First<CameraMove>()!.Camera.WorldToScreen(opening.Goal + new Vector3(0, 5, 0));
        Assert.InRange(roof.Y / Screen.Height, .2f, .87f);
    }
}
