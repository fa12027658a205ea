namespace Roguelike.Skills;

/// <summary>A wound passes from the dead to the nearest of their kin.</summary>
public sealed class TheDebtPassesSkill : SkillBehaviour
{
    protected override void OnInstalled()
    {
        BleedEffect.Spreads = true;
        ReportPayoff("the feud will pass to kin");
    }

    protected override void Unsubscribe() => BleedEffect.Spreads = false;
}
