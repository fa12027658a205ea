namespace Battlefield.Forces;

/// <summary>
/// The field of one battle: all people who walk there, and the buildings. Sensors, blows and shells ask it for the targets near a
/// place. Each scene has its own, which runs at the speed of that scene.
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

    /// <summary>Raised when a missile has been shot.</summary>
    public event Action<Projectile>? Shot;

    public Crowd Crowd => crowd != null ? crowd : crowd = Add<Crowd>();

    /// <summary>Whether there is ground to walk on.</summary>
    public bool IsSettled => Crowd.Ground is not null;

    /// <summary>Towers, camps and villages, in the order in which they were added.</summary>
    public IReadOnlyList<CombatTargetComponent> Structures => structures;

    public static BattleArena? Of(Component? owner) =>
        owner == null ? null : Arenas.GetValueOrDefault(owner.Owner.Scene.Handle).OrNull();

    /// <summary>Adds a target that doesn't walk. Combat objectives call this themselves.</summary>
    public void Enter(CombatTargetComponent structure)
    {
        if (!structures.Contains(structure)) structures.Add(structure);
    }

    public void Leave(CombatTargetComponent structure) => structures.Remove(structure);

    public void RaiseShot(Projectile shot) => Shot?.Invoke(shot);

    /// <summary>Lets a walker move on this field from where he stands. Returns false if there is no ground near him.</summary>
    public bool Enter(Walker walker) => IsSettled && walker.Enter(Crowd, walker.Transform.Position);

    /// <summary>
    /// Fills the list with all targets that are at least partly within a circle on the ground: first the walkers, then the buildings,
    /// in an order that is the same in every run.
    /// </summary>
    public void Find(Vector3 middle, float radius, List<CombatTargetComponent> into)
    {
        FindUnits(middle, radius, into);
        FindStructures(middle, radius, into);
    }

    /// <summary>Fills the list with all targets within a circle around a walker, except for walkers of his own side.</summary>
    public void FindOthers(Walker seeker, float radius, List<CombatTargetComponent> into)
    {
        FindUnits(seeker.Position, radius, into, seeker.Side);
        FindStructures(seeker.Position, radius, into);
    }

    /// <summary>Fills the list with the walkers within a circle, except for those of one side.</summary>
    public void FindUnits(Vector3 middle, float radius, List<CombatTargetComponent> into, int? exceptSide = null)
    {
        into.Clear();
        if (!IsSettled) return;
        near.Clear();
        Crowd.Find(middle, radius, near);
        foreach (var walker in near)
        {
            if (walker.Side == exceptSide) continue;
            var target = walker.Get<CombatTargetComponent>();
            if (target != null) into.Add(target);
        }
    }

    /// <summary>Adds the buildings whose walls reach into the circle.</summary>
    public void FindStructures(Vector3 middle, float radius, List<CombatTargetComponent> into)
    {
        foreach (var structure in structures)
        {
            var reach = radius + structure.Radius;
            if (structure.Owner.Active && Ground.DistanceSquared(structure.Position, middle) <= reach * reach) into.Add(structure);
        }
    }

    /// <summary>Finds the nearest place where a walker can stand.</summary>
    public bool TryFindWalkable(Vector3 near, float within, out Vector3 found)
    {
        found = default;
        if (!IsSettled || !Crowd.Ground.TryNearest(Flat(near), within, out var flat)) return false;
        found = Crowd.Transform.Position + new Vector3(flat.X, Crowd.Ground.Height(flat), flat.Y);
        return true;
    }

    /// <summary>Whether a walker who enters the field at one place can get to another.</summary>
    public bool HasWay(Vector3 from, Vector3 to)
    {
        // Metres around each place within which there must be room to stand, as for a walker who enters.
        const float Reach = 6;
        return TryFindWalkable(from, Reach, out var start) && TryFindWalkable(to, Reach, out var end)
            && Crowd.Ground.HasWay(Flat(start), Flat(end));
    }

    /// <summary>Returns the point of the ground right below or above a place.</summary>
    public Vector3 OnGround(Vector3 place) =>
        IsSettled ? place with { Y = Crowd.Transform.Position.Y + Crowd.Ground.Height(Flat(place)) } : place;

    /// <summary>Finds the point where a ray meets the land.</summary>
    public bool TryHit(Ray ray, out Vector3 point)
    {
        const float Step = 1, Farthest = 1000;
        var (near, far) = (0f, 0f);
        // Finds the step in which the ray goes below the ground, and then halves it again and again.
        while (far < Farthest && IsSettled && !IsUnderground(ray.At(far))) (near, far) = (far, far + Step);
        for (var round = 0; round < 8; round++)
        {
            var middle = (near + far) / 2;
            if (IsUnderground(ray.At(middle))) far = middle;
            else near = middle;
        }
        point = ray.At(far);
        return IsSettled && far < Farthest - Step;
    }

    protected override void OnCreate()
    {
        scene = Owner.Scene.Handle;
        Arenas[scene] = this;
        // Buildings may have been created before the field.
        foreach (var objective in Find<CombatObjectiveComponent>()) Enter(objective.Target);
    }

    protected override void OnUpdate() => Crowd.Scale = SceneSimulation.PaceOf(this);

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Arenas.GetValueOrDefault(scene), this)) Arenas.Remove(scene);
    }

    private bool IsUnderground(Vector3 point) => point.Y - Crowd.Transform.Position.Y <= Crowd.Ground.Height(Flat(point));

    private Vector2 Flat(Vector3 point) => new(point.X - Crowd.Transform.Position.X, point.Z - Crowd.Transform.Position.Z);

    private IEnumerable<T> Find<T>()
        where T : Component => Engine.Find.All<T>(includeInactive: true).Where(found => found.Owner.Scene.Handle == scene);
}
