namespace Roguelike.Skills;

/// <summary>Armour while the hero stands still.</summary>
public sealed class TowerVowSkill : StanceSkill
{
    /// <summary>Seconds for which the hero must have stood still.</summary>
    private const float RootTime = .8f;

    /// <summary>Metres a second below which he counts as standing still.</summary>
    private const float StillThreshold = .35f;

    private Vector3 lastPosition;
    private double stillSince;

    protected override string Source => "tower_vow";

    protected override float Armor => ArmorAt(Level);

    public static float ArmorAt(int level) => MathF.Min(.6f, .35f + .12f * (level - 1));

    protected override void OnInstalled() => (lastPosition, stillSince) = (At, Clock.Now);

    protected override void OnUpdate()
    {
        var moved = Ground.Distance(At, lastPosition);
        lastPosition = At;
        if (Hero.IsDead || Hero.IsDodging || Clock.Delta <= 0 || moved / Clock.Delta >= StillThreshold)
        {
            stillSince = Clock.Now;
            LeaveStance();
        }
        else if (!Standing && Clock.Now - stillSince >= RootTime)
        {
            EnterStance("STONE STANDS", new(.7f, .75f, .85f));
            Shimmer(new(.65f, .7f, .8f), 1.5f);
            Log.Info("[Roguelike] tower vow set");
        }
    }
}
