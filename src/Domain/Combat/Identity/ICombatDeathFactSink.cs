namespace Domain.Combat.Identity;

/// <summary>Hears of every death, to credit the kill.</summary>
public interface ICombatDeathFactSink
{
    void Publish(CombatDeathFact fact);
}
