using System.Numerics;
using Content.Armies.BakedPoses;

namespace Content.Armies;

/// <content>How the fighter strikes and shoots, and staggers when he is hit.</content>
public sealed partial class FighterView
{
    /// <summary>Shares of an attack between which he neither walks on nor staggers: from the wind-up into the follow-through.</summary>
    private const float CommitShare = .10f, ReleaseShare = .55f;

    /// <summary>Metres a second above which a blow doesn't stagger him, since he would slide on with standing feet.</summary>
    private const float StaggerSpeed = 1;

    /// <summary>Seconds from one attack to the next, or 0 if the fighter doesn't attack.</summary>
    private float period;

    /// <summary>Share of the period that has passed. The blow lands at <see cref="ArmyView.HitShare"/>.</summary>
    private float attackShare;
    private FighterAct attackAct = FighterAct.Strike;

    /// <summary>Whether the attacks end as soon as the blow that has landed has swung through.</summary>
    private bool isEnding;

    /// <summary>Whether a blow has hit him since the last frame at a moment at which it can stagger him.</summary>
    private bool isHurt;

    private bool IsCommitted => period > 0 && attackShare is > CommitShare and < ReleaseShare;

    /// <summary>
    /// Starts to attack, again and again, until <see cref="Rest"/> is called. Each blow lands, and each arrow leaves, at
    /// <see cref="ArmyView.HitShare"/> of the period. Another call only changes the pace.
    /// </summary>
    /// <param name="period">Seconds from one attack to the next.</param>
    /// <param name="landsIn">Seconds until the first blow, if that isn't its usual share of the period.</param>
    /// <returns>Seconds until the next blow lands.</returns>
    public float Attack(float period, float? landsIn = null)
    {
        period = MathF.Max(period, .05f);
        if (this.period <= 0) BeginAttack(share: 0);
        this.period = period;
        if (landsIn is { } seconds) attackShare = ArmyView.HitShare - seconds / period;
        return (ArmyView.HitShare - attackShare + (attackShare > ArmyView.HitShare ? 1 : 0)) * period;
    }

    /// <summary>Ends the attacks. A blow that has landed still swings through; before that, its wind-up is broken off.</summary>
    public void Rest()
    {
        if (period > 0 && attackShare is > ArmyView.HitShare and < ReleaseShare) isEnding = true;
        else period = 0;
    }

    /// <summary>Shows that the fighter was hit: he flashes, bleeds, and staggers unless he walks or is in the middle of a blow.</summary>
    /// <param name="share">Share of his full health that the blow took.</param>
    /// <param name="direction">The direction of the blow.</param>
    public void ShowHit(float share, Vector3 direction)
    {
        if (!IsAlive || share <= 0) return;
        pose.Flash = MathF.Max(pose.Flash, .3f * MathF.Min(1, share * 6));
        army.Effects.Bleed(this, direction, share);
        isHurt |= !IsCommitted;
    }

    private void Fight(float seconds)
    {
        attackShare += seconds / period;
        if (isEnding && attackShare >= ReleaseShare) (isEnding, period) = (false, 0);
        else if (attackShare >= 1) BeginAttack(attackShare - 1);
    }

    /// <param name="share">Share of the attack that has already passed.</param>
    private void BeginAttack(float share)
    {
        attackShare = share;
        isEnding = false;
        if (bakedBody.Has(FighterAct.Shoot)) attackAct = FighterAct.Shoot;
        else attackAct = dice.Chance(.4f) && bakedBody.Has(FighterAct.Backhand) ? FighterAct.Backhand : FighterAct.Strike;
    }

    /// <summary>
    /// Begins to stagger if a blow has just hit, or goes on. Returns whether the fighter does nothing else now; an attack that has begun
    /// goes on instead.
    /// </summary>
    private bool Stagger(float seconds)
    {
        if (isHurt && speed < StaggerSpeed && pose.Act != FighterAct.Flinch && !dice.Chance(Look.Steadiness))
            pose.Begin(bakedBody, FighterAct.Flinch);
        isHurt = false;
        if (pose.Act != FighterAct.Flinch) return false;
        pose.Share += seconds / bakedBody[FighterAct.Flinch].Seconds;
        return pose.Share < 1 && speed < StaggerSpeed && !IsCommitted;
    }
}
