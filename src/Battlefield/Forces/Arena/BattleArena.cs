namespace Battlefield.Forces;

/// <summary>
/// The field on which one battle is fought: the crowd of all who walk there, and the few things that stand. It answers who is
/// near, which is all that sensors, blows and shells ask. There is one for each scene, and it keeps the pace of that scene.
/// </summary>
[OnlyOne]
[Requires(typeof(Crowd))]
[Order(-6000)]
public sealed class BattleArena : Component
{
    private static readonly Dictionary<long, BattleArena> Arenas = [];

    private readonly List<CombatTargetComponent> structures = [];
    private readonly List<Walker> near = [];
    private Crowd? crowd;
    private long scene;

    public Crowd Crowd => crowd != null ? crowd : crowd = Add<Crowd>();

    /// <summary>Whether there is ground to walk on.</summary>
    public bool IsSettled => Crowd.Ground is not null;

    /// <summary>Towers, camps and villages in the order in which they came.</summary>
    public IReadOnlyList<CombatTargetComponent> Structures => structures;

    public static BattleArena? Of(Component? owner) =>
        owner == null ? null : Arenas.GetValueOrDefault(owner.Owner.Scene.Handle).OrNull();

    /// <summary>Puts something that doesn't walk onto the field. Combat objectives do so by themselves.</summary>
    public void Enter(CombatTargetComponent structure)
    {
        if (!structures.Contains(structure)) structures.Add(structure);
    }

    public void Leave(CombatTargetComponent structure) => structures.Remove(structure);

    /// <summary>Lets somebody walk here from where he stands; false where there is no ground near him.</summary>
    public bool Enter(Walker walker) => IsSettled && walker.Enter(Crowd, walker.Transform.Position);

    /// <summary>
    /// Fills the list with all targets that are at least partly within a circle on the ground: first those who walk, then what
    /// stands, in an order that is the same in every run.
    /// </summary>
    public void Find(Vector3 middle, float radius, List<CombatTargetComponent> into)
    {
        FindUnits(middle, radius, into);
        FindStructures(middle, radius, into);
    }

    /// <summary>Fills the list with those who walk.</summary>
    public void FindUnits(Vector3 middle, float radius, List<CombatTargetComponent> into)
    {
        into.Clear();
        if (!IsSettled) return;
        near.Clear();
        Crowd.Find(middle, radius, near);
        foreach (var walker in near)
        {
            var target = walker.Get<CombatTargetComponent>();
            if (target != null) into.Add(target);
        }
    }

    /// <summary>Adds what stands.</summary>
    public void FindStructures(Vector3 middle, float radius, List<CombatTargetComponent> into)
    {
        foreach (var structure in structures)
        {
            var reach = radius + structure.Radius;
            if (structure.Owner.Active && Ground.DistanceSquared(structure.Position, middle) <= reach * reach) into.Add(structure);
        }
    }

    protected override void OnCreate()
    {
        scene = Owner.Scene.Handle;
        Arenas[scene] = this;
        // What stood here before there was a field.
        foreach (var objective in Find<CombatObjectiveComponent>()) Enter(objective.Target);
    }

    protected override void OnUpdate() => Crowd.Scale = SceneSimulation.PaceOf(this);

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Arenas.GetValueOrDefault(scene), this)) Arenas.Remove(scene);
    }

    private IEnumerable<T> Find<T>()
        where T : Component => Engine.Find.All<T>(includeInactive: true).Where(found => found.Owner.Scene.Handle == scene);
}
