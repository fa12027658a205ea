using Content.Armies.BakedPoses;

namespace Content.Tests.Armies;

public sealed class ShownPoseTests
{
    /// <summary>A man who set out and ran at once leapt into his first step, with a weapon a metre away from where it was.</summary>
    [Theory]
    [InlineData(.02f, 0)]
    [InlineData(.11f, 10)]
    public void An_act_that_ends_at_once_hardly_shows(float seconds, int fadesFrom)
    {
        BakedBody body = new(
            "man", 1.8f, [], new[] { FighterAct.Stand, FighterAct.Walk, FighterAct.Run }.ToDictionary(
                static act => act, static act => new BakedAnimation(First: 10 * (int)act, Rows: 10, Seconds: 1, Loops: true)), [], []);
        ShownPose pose = default;
        pose.Advance(1);
        pose.Begin(body, FighterAct.Walk);
        pose.Advance(seconds);
        pose.Begin(body, FighterAct.Run);
        Assert.Equal((fadesFrom, 20, 0f), pose.Read(body));
    }
}
