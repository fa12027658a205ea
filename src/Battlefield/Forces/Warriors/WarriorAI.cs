namespace Battlefield.Forces;

/// <summary>A warrior's decisions: he walks where he was sent, and fights the enemies that he meets on the way.</summary>
[OnlyOne]
public sealed partial class WarriorAI : Component, ISimulationBehaviour
{
    /// <summary>Metres from his destination within which a warrior has arrived.</summary>
    private const float ArrivalDistance = 1;

    private Warrior warrior = null!;
    private Fighter fighter = null!;

    /// <summary>Goal that the walker was last sent to; null if he needs a new way.</summary>
    private Vector3? sentTo;

    public WarriorDestination? TargetDestination { get; private set; }

    private Walker Walker => fighter.Walker;

    public void SetTarget(WarriorDestination? destination)
    {
        (TargetDestination, sentTo) = (destination, null);
    }

    /// <summary>Whether the warrior is alive and on his way, without an enemy to fight.</summary>
    public bool IsIdle() => warrior.IsAlive && TargetDestination != null && CurrentTarget == null;

    protected override void OnCreate()
    {
        (warrior, fighter) = (Add<Warrior>(), Add<Fighter>());
        fighter.Died += HandleDeath;
    }

    protected override void OnEnable() => fighter.EnterArena();

    protected override void OnUpdate()
    {
        if (fighter.IsDead || SceneSimulation.IsPaused(this)) return;
        Walker.Speed = warrior.GetCurrentMovementSpeed();
        if (TryFindFoe()) Engage(CurrentTarget!);
        else March();
    }

    protected override void OnDisable()
    {
        Choose(null);
        Walker.Leave();
    }

    protected override void OnDestroy() => fighter.Died -= HandleDeath;

    private void March()
    {
        (Walker.Stopped, Walker.LookTarget) = (false, null);
        fighter.Rest();
        if (TargetDestination == null)
        {
            Walker.Halt();
            return;
        }
        SendTo(TargetDestination.Position, unlessNearerThan: 0);
        var isThere = Walker.HasArrived || Walker.HasGoal && !Walker.IsPending && Walker.Remaining <= ArrivalDistance;
        // A warrior who isn't let in asks again until there is room.
        if (!isThere || !TargetDestination.AcceptUnit(warrior.Get<UnitContributionComponent>())) return;
        // He stays in the scene until the end of the frame, and would count as on his way although he is inside.
        if (warrior.OwnerVillage != null) warrior.OwnerVillage.UnregisterWarrior(warrior);
        Owner.Destroy();
    }

    /// <summary>Looks for a new way only if the goal has moved.</summary>
    private void SendTo(Vector3 goal, float unlessNearerThan)
    {
        if (Walker.HasGoal && sentTo is { } before
            && Vector3.DistanceSquared(before, goal) <= unlessNearerThan * unlessNearerThan) return;
        sentTo = Walker.SendTo(goal) ? goal : null;
    }

    private void HandleDeath()
    {
        Choose(null);
        if (Enabled) SceneSimulation.DestroyAfter(this, Owner, warrior.Stats.DeathAnimationDelay);
    }
}
