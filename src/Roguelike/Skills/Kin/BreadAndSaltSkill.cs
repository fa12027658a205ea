namespace Roguelike.Skills;

/// <summary>Raises and heals all kinsmen whenever the party has travelled to another arena.</summary>
public sealed class BreadAndSaltSkill : SkillBehaviour
{
    protected override void Subscribe() => Events.GateTraveled += HealKinsmen;

    protected override void Unsubscribe() => Events.GateTraveled -= HealKinsmen;

    private void HealKinsmen()
    {
        if (Stats.SkipsWaveHealing) return;
        var served = 0;
        SkillTargeting.ForEachAlly(ally =>
        {
            KinsmanCare.ReviveFully(ally);
            served++;
        });
        if (served == 0) return;
        Announce("BREAD AND SALT", new(1, .9f, .6f));
        CoopFx.Show(CoopFx.Kind.Glow, At);
        Log.Info($"[Roguelike] bread and salt: {served} of the band received");
    }
}
