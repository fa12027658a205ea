namespace Roguelike.Skills;

/// <summary>Lets the hero pay with health for an ability that isn't ready.</summary>
public sealed class BloodPriceSkill : SkillBehaviour
{
    /// <summary>Share of health that the hero must keep.</summary>
    private const float Floor = .4f;

    private static readonly Colour Red = new(.85f, .3f, .3f);

    private float Cost => Health.MaxHealth * ShareAt(Level);

    /// <summary>Returns the share of the greatest health that an ability costs.</summary>
    public static float ShareAt(int level) => MathF.Max(.05f, .1f - .02f * (level - 1));

    public bool CanPay() => Health.MaxHealth > 0 && Health.CurrentHealth - Cost >= Health.MaxHealth * Floor;

    public bool Pay()
    {
        if (!CanPay()) return false;
        var cost = Cost;
        Health.SetCurrentAndMaxHealth(Health.CurrentHealth - cost, Health.MaxHealth);
        Announce("PAID IN BLOOD", Red);
        Hero.ShowOwnText(At + Vector3.UnitY * 1.4f, $"-{cost:0}", Red);
        ReportMeasure("price paid", cost);
        return true;
    }

    protected override void OnInstalled() => ReportPayoff("the rate is set");
}
