namespace Roguelike.Abilities;

/// <summary>Turns the next blow aside, and lets the hero counter it.</summary>
public sealed class BurkaGuardAbility : ActiveAbility
{
    private bool guarding, turnedAside;

    public override string AbilityName => "Burka Guard";

    public override float Cooldown => 9;

    private float GuardSeconds => Lasting(.75f + .15f * ExtraStacks);

    public override bool WantsAutoUse() => SkillTargeting.TelegraphIncoming(At, 3);

    public override IEnumerator<Wait> Execute()
    {
        guarding = true;
        turnedAside = false;
        Shimmer(new(.55f, .6f, .72f), GuardSeconds);
        Announce("BURKA UP", new(.7f, .75f, .85f));
        try
        {
            for (var elapsed = 0f; elapsed < GuardSeconds && !turnedAside; elapsed += Clock.Delta) yield return Wait.Frame;
        }
        finally
        {
            guarding = false;
        }
        yield return Wait.Seconds(.18f);
    }

    protected override void Subscribe() => Events.Wounded += TurnAside;

    protected override void Unsubscribe() => Events.Wounded -= TurnAside;

    private void TurnAside(float damage)
    {
        if (!guarding || turnedAside || !Events.HealWound(Health)) return;
        turnedAside = true;
        Hero.GrantCounterWindow(1.5f);
        Hero.FeelOwn(hitstop: .12f, shake: 0, shakeSeconds: 0, fovPunch: 0);
        JuiceKit.PlayEverywhere(SharedSound.CritHit, At + Vector3.UnitY * 1.2f);
        Announce("TURNED", new(.8f, .9f, 1));
        Log.Info("[Roguelike] burka turned a blow");
    }
}
