namespace Roguelike.Skills;

/// <summary>Heavy blows leave burning ground that spares the hero's side.</summary>
public sealed class BrandSkill : SkillBehaviour
{
    private const float Radius = 2.1f;

    protected override void Subscribe() => Events.HeavyLanded += LeaveEmbers;

    protected override void Unsubscribe() => Events.HeavyLanded -= LeaveEmbers;

    private void LeaveEmbers(Vector3 point, float charge)
    {
        var damage = BurningBladeSkill.Heat(Hero) * (4 + 2 * (Level - 1));
        var seconds = 4.5f + 1.5f * (Level - 1);
        HazardPatch.Spawn(point, Radius, damage, seconds, Body.Membership.Value);
        // The time is sent in tenths of a second.
        CoopFx.Send(CoopFx.Kind.Embers, point, Radius, (byte)(10 * seconds), reliable: true);
        Log.Info("[Roguelike] brand embers");
    }
}
