namespace Roguelike.Skills;

/// <summary>The bleeding of a foe who dies passes to the nearest of his kin.</summary>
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
