namespace Battlefield.Forces;

public static class TargetObjectives
{
    extension(CombatTargetComponent target)
    {
        /// <summary>What makes a target an objective; nothing for those who walk.</summary>
        public CombatObjectiveComponent? Objective => target.Get<CombatObjectiveComponent>();
    }
}
