namespace Battlefield.Forces;

/// <summary>What somebody does to a hostile stronghold when he gets into it. It takes him with it.</summary>
[OnlyOne]
[Requires(typeof(TeamMembership))]
public sealed class ObjectiveImpactComponent : Component
{
    private TeamMembership? membership;
    private bool isConsumed;

    public float Damage { get; private set; }

    public TeamMembership Membership =>
        membership != null ? membership : membership = TeamMembership.Ensure(Owner, CombatTeam.Team1);

    public void Configure(float value) => Damage = value;

    /// <summary>True once, so that nobody gets into two strongholds.</summary>
    public bool TryConsumeImpact()
    {
        var isFirst = !isConsumed;
        isConsumed = true;
        return isFirst;
    }

    protected override void OnEnable() => isConsumed = false;
}
