namespace Roguelike.Skills;

/// <summary>No man in a line has an open flank.</summary>
public sealed class ShoulderToShoulderSkill : StanceSkill
{
    private float nextProbe;

    protected override string Source => "shoulder_to_shoulder";

    protected override float Armor => MathF.Min(.4f, .2f + .07f * (Level - 1));

    protected override void OnUpdate()
    {
        if (Clock.Now < nextProbe) return;
        nextProbe = Clock.Now + .25f;
        var reach = 3.6f + .4f * (Level - 1);
        var inLine = Array.Exists(SceneQuery.All<AllyFollower>(), ally => ally != null && Flat(ally.Transform.Position, At) < reach);
        if (inLine == Standing) return;
        if (!inLine)
        {
            Leave();
            return;
        }
        Take("SHOULDER TO SHOULDER", new(.72f, .84f, .72f));
        ReportPayoff("in line with the band");
    }
}
