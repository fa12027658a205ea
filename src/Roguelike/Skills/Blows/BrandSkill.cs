namespace Roguelike.Skills;

/// <summary>Heavy blows leave burning ground that spares the hero's side.</summary>
public sealed class BrandSkill : SkillBehaviour
{
    protected override void Subscribe() => Events.HeavyLanded += Scatter;

    protected override void Unsubscribe() => Events.HeavyLanded -= Scatter;

    private void Scatter(Vector3 point, float charge)
    {
        var damage = BurningBladeSkill.Heat(Hero) * (4 + 2 * (Level - 1));
        HazardPatch.Spawn(point, 2.1f, damage, 4.5f + 1.5f * (Level - 1), Body.Membership.Value);
        Log.Info("[Roguelike] brand embers");
    }
}
