namespace Battlefield.Forces;

/// <summary>Something that knows by itself how far it shoots, as towers do.</summary>
public interface IAttackRangeSource
{
    float GetAttackRange();
}
