namespace Domain.Strongholds.Contributions;

/// <summary>How many warriors of one role a stronghold needs.</summary>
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
