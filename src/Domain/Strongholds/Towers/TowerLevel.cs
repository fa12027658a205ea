using System.Globalization;

namespace Domain.Strongholds.Towers;

/// <summary>How far a tower is built, from a ruin to its full height.</summary>
public readonly record struct TowerLevel : IComparable<TowerLevel>
{
    public const int Minimum = 0;
    public const int Maximum = 5;

    public TowerLevel(int value)
    {
        if (value is < Minimum or > Maximum) throw new ArgumentOutOfRangeException(nameof(value));
        Value = value;
    }

    public int Value { get; }

    public bool IsMaximum => Value == Maximum;

    public TowerLevel Next() =>
        IsMaximum ? throw new InvalidOperationException("The tower is already at its maximum level.") : new(Value + 1);

    public int CompareTo(TowerLevel other) => Value.CompareTo(other.Value);

    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}
