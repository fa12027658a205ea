namespace Roguelike.Skills;

/// <summary>A wound passes from the dead to the nearest of their kin.</summary>
public sealed class TheDebtPassesSkill : SkillBehaviour
{
    private bool counted;

    protected override void OnInstalled()
    {
        counted = true;
        BleedEffect.Spreaders++;
        ReportPayoff("the feud will pass to kin");
    }

    protected override void Unsubscribe()
    {
        if (counted) BleedEffect.Spreaders--;
        counted = false;
    }
}
