using SharedKernel.Identifiers;

namespace SharedKernel.Teams;

/// <summary>Identifies a team. The six teams that every match knows stand here; any other valid key is a team as well.</summary>
public readonly record struct TeamId : IComparable<TeamId>
{
    public static readonly TeamId Team1 = Parse("team.1");
    public static readonly TeamId Team2 = Parse("team.2");
    public static readonly TeamId Team3 = Parse("team.3");
    public static readonly TeamId Team4 = Parse("team.4");
    public static readonly TeamId Neutral = Parse("team.neutral");
    public static readonly TeamId Enemy = Parse("team.enemy");

    public TeamId(CatalogId value)
    {
        if (value.IsEmpty) throw new ArgumentException("A team ID cannot be empty.", nameof(value));
        Value = value;
    }

    public CatalogId Value { get; }

    public bool IsEmpty => Value.IsEmpty;

    public bool IsNeutral => this == Neutral;

    public static TeamId Parse(string? value) => new(CatalogId.Parse(value));

    public static bool TryParse(string? value, out TeamId team)
    {
        team = CatalogId.TryParse(value, out var key) ? new(key) : default;
        return !team.IsEmpty;
    }

    public int CompareTo(TeamId other) => Value.CompareTo(other.Value);

    public override string ToString() => Value.ToString();
}

/// <summary>The one rule that decides which teams fight each other.</summary>
public static class TeamHostilityPolicy
{
    public static bool IsHostile(TeamId first, TeamId second) =>
        !first.IsEmpty && !second.IsEmpty && !first.IsNeutral && !second.IsNeutral && first != second;
}

/// <summary>The team of a scene object, with an event for every change.</summary>
public interface ITeamStateSource
{
    TeamId Team { get; }

    event Action<TeamId>? Changed;
}
