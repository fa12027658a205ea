using System.Numerics;
using Battlefield.Hud;
using Battlefield.View;
using Engine;
using Engine.Canvas;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Hud;

// Marks at the screen's edge.
public sealed partial class RivalTests
{
    [Fact]
    public void All_rewards_on_the_same_side_share_one_mark()
    {
        var match = Field.Open("PvPArena");
        var calls = Find.First<OffscreenAttentionIndicator>()!;
        var home = match.Villages[0].Transform.Position;
        Find.First<CameraMove>()!.FocusOn(home);
        var road = Ground.Direction(home, match.Villages[1].Transform.Position);
        Assert.Equal(1, MarksAfter(110));
        Assert.Equal(1, MarksAfter(130));
        Assert.Equal(2, MarksAfter(-130));

        int MarksAfter(float away)
        {
            SceneObject reward = new("Reward");
            reward.Transform.Position = home + away * road;
            calls.Show(reward.Transform, AttentionIndicatorStyle.Loot);
            Game.Step();
            return Find.All<Box>(includeInactive: true)
                .Count(static box => box.Owner.Name == "OffscreenAttentionIndicator" && box.Owner.ActiveSelf);
        }
    }

    [Fact]
    public void A_mark_at_the_edge_still_leads_there_when_it_has_gone_a_moment_ago()
    {
        var match = Field.Open("PvPArena");
        var view = Find.First<CameraMove>()!;
        ShowInterface();
        view.FocusOn(match.Villages[0].Transform.Position);
        SceneObject reward = new("Reward");
        var there = reward.Transform.Position = match.Villages[1].Transform.Position;
        Find.First<OffscreenAttentionIndicator>()!.Show(reward.Transform, AttentionIndicatorStyle.Loot);
        Game.Step();
        var mark = Find.All<Box>().Single(static box => box.Owner.Name == "OffscreenAttentionIndicator");
        reward.DestroyNow();
        Game.Step();
        Assert.Equal((true, 0), (mark.Owner.Active, mark.Get<FadeGroup>()!.Alpha));
        mark.Owner.GetInChildren<Button>()!.Click();
        Assert.InRange(Vector3.Distance(view.ViewFocusPosition, there), 0, 30);
        Frames.Until(() => mark == null);
    }
}
