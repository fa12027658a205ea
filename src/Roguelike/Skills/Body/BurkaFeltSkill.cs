namespace Roguelike.Skills;

/// <summary>Armour for a moment after each wound.</summary>
public sealed class BurkaFeltSkill : StanceSkill
{
    private double shieldedUntil;

    protected override string Source => "burka_felt";

    protected override float Armor => MathF.Min(.7f, .6f + .05f * (Level - 1));

    protected override void Subscribe() => Events.Wounded += AddArmour;

    protected override void Unsubscribe()
    {
        Events.Wounded -= AddArmour;
        base.Unsubscribe();
    }

    protected override void OnUpdate()
    {
        if (Clock.Now >= shieldedUntil) LeaveStance();
    }

    private void AddArmour(float damage)
    {
        // A killing blow is reported as a wound before it is reported as a death, and no felt has turned it.
        if (Health.CurrentHealth <= 0) return;
        shieldedUntil = Clock.Now + 1 + .25f * (Level - 1);
        if (Standing) return;
        EnterStance("FELT TURNS IT", new(.62f, .6f, .58f));
        ReportPayoff("felt raised");
    }
}
