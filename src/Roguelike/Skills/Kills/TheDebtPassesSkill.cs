namespace Roguelike.Skills;

/// <summary>The bleeding of a foe who dies passes to the nearest of his kin.</summary>
public sealed class TheDebtPassesSkill : SkillBehaviour
{
    private bool isCounted;

    protected override void OnInstalled()
    {
        isCounted = true;
        BleedEffect.SpreadingSkills++;
        ReportPayoff("the feud will pass to kin");
    }

    protected override void Unsubscribe()
    {
        if (isCounted) BleedEffect.SpreadingSkills--;
        isCounted = false;
    }
}
