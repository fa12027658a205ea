namespace Roguelike.Skills;

/// <summary>
/// The bleeding of a foe who dies passes to the nearest of his kin. It does so for the whole party, even if only one hero has this skill.
/// </summary>
public sealed class TheDebtPassesSkill : SkillBehaviour
{
    /// <summary>Whether this skill is one of <see cref="BleedEffect.SpreadingSkills"/>.</summary>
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
