namespace Engine.Physics;

public sealed partial class PhysicsSpace
{
    private static readonly Action<Component, Collider>
        Enter = static (component, other) => component.CallTriggerEnter(other),
        Stay = static (component, other) => component.CallTriggerStay(other),
        Exit = static (component, other) => component.CallTriggerExit(other),
        Contact = static (component, other) => component.CallContact(other);

    private readonly List<CharacterBody> walkers = [];
    private readonly List<RigidBody> bodies = [];
    private readonly List<(RigidBody Body, Collider Own, Collider Other)> contacts = [];
    private readonly List<TriggerOverlap> overlaps = [];
    private int steps;

    internal void Add(CharacterBody walker) => walkers.Add(walker);

    internal void Remove(CharacterBody walker) => walkers.Remove(walker);

    internal void Add(RigidBody body) => bodies.Add(body);

    internal void Remove(RigidBody body) => bodies.Remove(body);

    internal void Struck(RigidBody body, Collider own, Collider other) => contacts.Add((body, own, other));

    /// <summary>Moves the thrown bodies, then reports which of them struck something and which colliders are in a trigger.</summary>
    private void Step(float seconds)
    {
        steps++;
        // Only this and searches empty the list of disturbed colliders. Without a search, those that are gone would stay in it for
        // ever.
        UpdateMovedColliders();
        foreach (var body in bodies) body.Step(seconds);
        foreach (var walker in walkers) NoteTriggers(walker);
        foreach (var body in bodies)
            if (body.Shape is { Row: >= 0 } shape) NoteTriggers(shape);
        foreach (var (body, own, other) in contacts)
        {
            Tell(body.Owner, other, Contact);
            Tell(other.Owner, own, Contact);
        }
        contacts.Clear();
        ReportTriggers();
    }

    /// <summary>Notes the triggers that a collider is in.</summary>
    private void NoteTriggers(Collider visitor)
    {
        var probe = visitor.AsProbe();
        foreach (var row in Near(probe.Bounds))
        {
            var trigger = members[row]!;
            if (!trigger.IsTrigger || ReferenceEquals(trigger, visitor) || trigger.Ignores(visitor)
                || !trigger.Touches(probe, out _))
                continue;
            var known = 0;
            while (known < overlaps.Count && !overlaps[known].Is(trigger, visitor)) known++;
            if (known < overlaps.Count) overlaps[known] = overlaps[known] with { Seen = steps };
            else overlaps.Add(new(trigger, visitor, steps, steps));
        }
    }

    private void ReportTriggers()
    {
        var kept = 0;
        for (var i = 0; i < overlaps.Count; i++)
        {
            var visit = overlaps[i];
            var call = visit.Seen != steps ? Exit : visit.Since == steps ? Enter : Stay;
            Tell(visit.Trigger.Owner, visit.Visitor, call);
            Tell(visit.Visitor.Owner, visit.Trigger, call);
            if (visit.Seen == steps) overlaps[kept++] = visit;
        }
        overlaps.RemoveRange(kept, overlaps.Count - kept);
    }

    private static void Tell(SceneObject who, Collider other, Action<Component, Collider> call)
    {
        for (var i = 0; i < who.Components.Length && !who.IsDestroyed && !other.IsDestroyed; i++)
            try
            {
                call(who.Components[i], other);
            }
            catch (Exception error)
            {
                Log.Exception(error, who);
            }
    }

    /// <summary>A collider in a trigger.</summary>
    /// <param name="Since">The step in which the collider came.</param>
    /// <param name="Seen">The last step in which the collider was there.</param>
    private readonly record struct TriggerOverlap(Collider Trigger, Collider Visitor, int Since, int Seen)
    {
        public bool Is(Collider trigger, Collider visitor) =>
            ReferenceEquals(trigger, Trigger) && ReferenceEquals(visitor, Visitor);
    }
}
