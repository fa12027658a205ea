namespace Roguelike.Skills;

/// <summary>Armour for a moment after each wound.</summary>
public sealed class BurkaFeltSkill : StanceSkill
{
    private double shieldedUntil;

    protected override string Source => "burka_felt";

    protected override float Armor => ArmorAt(Level);

    public static float ArmorAt(int level) => MathF.Min(.7f, .6f + .05f * (level - 1));

    /// <summary>Returns how many seconds the armour lasts after a wound.</summary>
    public static float SecondsAt(int level) => 1 + .25f * (level - 1);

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
        shieldedUntil = Clock.Now + SecondsAt(Level);
        if (Standing) return;
        EnterStance("FELT TURNS IT", new(.62f, .6f, .58f));
        ReportPayoff("felt raised");
    }
}
