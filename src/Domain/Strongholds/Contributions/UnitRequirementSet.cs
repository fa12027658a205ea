namespace Domain.Strongholds.Contributions;

/// <summary>The warriors that a stronghold needs, role by role.</summary>
public sealed class UnitRequirementSet
{
    private readonly Dictionary<UnitRoleId, int> requiredByRole = [];

    public UnitRequirementSet(IEnumerable<UnitRequirement> requirements)
    {
        ArgumentNullException.ThrowIfNull(requirements);
        Requirements = [.. requirements.OrderBy(requirement => requirement.Role)];
        foreach (var requirement in Requirements)
            if (!requiredByRole.TryAdd(requirement.Role, requirement.Required))
                throw new ArgumentException("A unit role can appear only once in a requirement set.", nameof(requirements));
    }

    /// <summary>Sorted by the keys of the roles.</summary>
    public IReadOnlyList<UnitRequirement> Requirements { get; }

    public static UnitRequirementSet ForCoreRoles(int builders, int archers, int swordsmen) =>
        new([new(UnitRoleId.Builder, builders), new(UnitRoleId.Archer, archers), new(UnitRoleId.Swordsman, swordsmen)]);

    public int Required(UnitRoleId role) => requiredByRole.GetValueOrDefault(role);

    public bool Contains(UnitRoleId role) => requiredByRole.ContainsKey(role);

    public bool IsSatisfiedBy(Func<UnitRoleId, int> countForRole)
    {
        ArgumentNullException.ThrowIfNull(countForRole);
        return Requirements.All(requirement => countForRole(requirement.Role) >= requirement.Required);
    }
}

/// <summary>Number of warriors of one role that a stronghold needs.</summary>
public readonly record struct UnitRequirement
{
    public UnitRequirement(UnitRoleId role, int required)
    {
        if (role.IsEmpty) throw new ArgumentException("A requirement role cannot be empty.", nameof(role));
        ArgumentOutOfRangeException.ThrowIfNegative(required);
        (Role, Required) = (role, required);
    }

    public UnitRoleId Role { get; }

    public int Required { get; }
}
