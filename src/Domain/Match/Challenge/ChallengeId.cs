using System.Globalization;

namespace Domain.Match.Challenge;

/// <summary>The number of a challenge, from 1.</summary>
public readonly record struct ChallengeId : IComparable<ChallengeId>
{
    public ChallengeId(long value)
    {
        if (value < 1) throw new ArgumentOutOfRangeException(nameof(value), "A challenge ID must be positive.");
        Value = value;
    }

    public long Value { get; }

    public bool IsEmpty => Value == 0;

    public int CompareTo(ChallengeId other) => Value.CompareTo(other.Value);

    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}
