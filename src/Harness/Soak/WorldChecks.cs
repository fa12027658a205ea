using System.Numerics;
using System.Reflection;
using Battlefield.Hud;
using Content.Strongholds.Marks;
using Engine.Canvas;
using Engine.Effects;

namespace Harness.Soak;

/// <summary>Checks what must always be true of lights, sounds, particles and numbers, in both games.</summary>
internal static class WorldChecks
{
    /// <summary>Largest number, and farthest place in metres, that a message to guests may carry.</summary>
    private const float MaxNumber = 1e9f, MaxCoordinate = 1e6f;

    /// <summary>
    /// Metres around a light or sound within which a solid thing counts as its source, and metres from which on a thing is too large
    /// for that, such as a whole meadow.
    /// </summary>
    private const float SourceDistance = .6f, LargeSize = 5;

    /// <summary>Metres that the ring of an aimed ability may lie beside the place where it would strike.</summary>
    private const float MaxAimError = .1f;

    /// <summary>Number of rounds in which every component is looked at once.</summary>
    private const int RoundsPerPass = 10;

    /// <summary>
    /// Names of what may be in the open air: weather, animals, a long stream of fire, and what flashes or glows in a cloud of dust.
    /// </summary>
    private static readonly string[] InTheOpen =
        ["Butterflies", "Midges", "WindDrift", "DustMotes", "SarmakBreathLight", "Shell burst", "Blast", "Downfall"];

    private static readonly string[] ViewNames = ["CombatText", "HealthBar", "Flames", "WorldLife", "JuiceKit", "View"];

    private static readonly Type[] NumberTypes = [typeof(float), typeof(double), typeof(Vector2), typeof(Vector3), typeof(Quaternion)];

    /// <summary>Names of private fields in which "not a number" says that something hasn't happened yet.</summary>
    private static readonly string[] MayBeUnset = ["shownPhase"];

    private static readonly Dictionary<Type, FieldInfo[]> Fields = [];

    /// <summary>Places of all things when time began to stand still.</summary>
    private static readonly Dictionary<Transform, Vector3> PausedPositions = [];

    private static double lastCheckTime;

    public static readonly (string Name, Action<Findings> Ask)[] All =
    [
        ("places", Places),
        ("health", Health),
        ("lights", Lights),
        ("sounds", Sounds),
        ("particles", Particles),
        ("pauses", Pauses),
        ("numbers", Numbers),
    ];

    /// <summary>Checks that nothing in the world moves while time stands still.</summary>
    private static void Pauses(Findings findings)
    {
        var stopped = Clock.Delta == 0 && lastCheckTime == Clock.Now;
        lastCheckTime = Clock.Now;
        if (!stopped)
        {
            // Bodies are still posed in the frame in which time stops.
            PausedPositions.Clear();
            return;
        }
        // Even in a pause a new arena can take the place of the old one, and takes all bodies along.
        var arena = Find.Named("Arena");
        if (arena != null && PausedPositions.TryGetValue(arena.Transform, out var lastArenaPosition) && lastArenaPosition != arena.Transform.Position)
            PausedPositions.Clear();
        foreach (var transform in Find.All<Transform>())
        {
            if (transform.Owner.Get<Box>() != null || transform.Owner.GetInParents<Camera>() != null || FollowsView(transform)) continue;
            var position = transform.Position;
            if (PausedPositions.TryGetValue(transform, out var lastPosition) && Vector3.Distance(position, lastPosition) > .01f && !IsAim(transform))
                findings.Add($"{Path(transform)} moves while time stands still");
            PausedPositions[transform] = position;
        }
    }

    /// <summary>Whether a thing moves or turns with the camera, which may still come to rest in a pause.</summary>
    private static bool FollowsView(Transform transform)
    {
        for (var ancestor = transform; ancestor != null; ancestor = ancestor.Parent)
            if (ViewNames.Contains(ancestor.Name)) return true;
        return false;
    }

    /// <summary>Whether a thing is the ring around the place where an aimed ability would strike. Players may aim in a pause.</summary>
    private static bool IsAim(Transform transform) => transform.Owner.Get<RangeRing>() != null
        && Find.First<AbilityUiBindings>() is { IsTargeting: true } abilities && abilities.TryAim(out var aim)
        && Vector3.Distance(transform.Position, aim) < MaxAimError;

    /// <summary>Checks that no number in a component is "not a number". Each round looks at some of the components.</summary>
    private static void Numbers(Findings findings)
    {
        var components = Find.All<Component>(includeInactive: true);
        for (var i = findings.Rounds % RoundsPerPass; i < components.Length; i += RoundsPerPass)
        {
            var type = components[i].GetType();
            if (!Fields.TryGetValue(type, out var fields)) Fields[type] = fields = FieldsOf(type);
            foreach (var field in fields)
                if (field.GetValue(components[i]) is float.NaN or double.NaN or Vector2 { X: float.NaN } or Vector3 { X: float.NaN }
                    or Quaternion { X: float.NaN })
                    findings.Add($"{components[i].Name}'s {type.Name}.{field.Name} is NaN");
        }
    }

    private static FieldInfo[] FieldsOf(Type type)
    {
        List<FieldInfo> found = [];
        for (var baseType = type; baseType != null && baseType != typeof(object); baseType = baseType.BaseType)
            found.AddRange(baseType.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                .Where(static field => Array.IndexOf(NumberTypes, field.FieldType) >= 0 && !MayBeUnset.Contains(field.Name)));
        return [.. found];
    }

    private static void Places(Findings findings)
    {
        foreach (var transform in Find.All<Transform>())
            if (!IsWithin(transform.Position, MaxCoordinate) || !IsWithin(transform.LocalScale, MaxCoordinate))
                findings.Add($"{Path(transform)} has an impossible place or size");
        foreach (var body in Find.All<CharacterBody>())
            if (!IsWithin(body.Velocity, 1000)) findings.Add($"{body.Name} is too fast");
    }

    private static void Health(Findings findings)
    {
        foreach (var health in Find.All<HealthComponent>())
            if (!(health.MaxHealth is >= 0 and < MaxNumber) || !(health.CurrentHealth >= 0 && health.CurrentHealth <= health.MaxHealth))
                findings.Add($"{health.Name} has {health.CurrentHealth} of {health.MaxHealth}");
    }

    private static void Lights(Findings findings)
    {
        foreach (var light in Find.All<Light>())
        {
            if (!IsWithin(light.Intensity, 100) || !IsWithin(light.Range, 1000))
                findings.Add($"{Path(light.Transform)} is too bright or reaches too far");
            if (light.IsSun || !light.Enabled || light.Intensity < .02f) continue;
            if (!HasSolidSource(light.Transform)) findings.Add($"{Path(light.Transform)} shines in empty air", rounds: 3);
        }
    }

    private static void Sounds(Findings findings)
    {
        foreach (var source in Find.All<AudioSource>())
        {
            if (!IsWithin(source.Volume, 4) || !IsWithin(source.Pitch, 8))
                findings.Add($"{Path(source.Transform)} has an impossible volume or pitch");
            if (!source.IsPlaying || !source.Loop || source.SpatialBlend == 0) continue;
            if (!source.PausesWithTime) findings.Add($"{Path(source.Transform)} ({source.Clip?.Name}) goes on in a pause");
            if (!HasSolidSource(source.Transform)) findings.Add($"{Path(source.Transform)} sounds in empty air", rounds: 3);
        }
    }

    private static void Particles(Findings findings)
    {
        Span<Particle> particles = stackalloc Particle[8];
        foreach (var system in Find.All<ParticleSystem>())
        {
            if (!IsWithin(system.Rate, 1e5f) || !IsWithin(system.Lifetime.High, 1000) || !IsWithin(system.Size.High, 1000))
                findings.Add($"{Path(system.Transform)} has an impossible rate, lifetime or size");
            if (system.IsEmitting && system.Rate > 0 && !HasSolidSource(system.Transform))
                findings.Add($"{Path(system.Transform)} comes out of empty air", rounds: 3);
            foreach (ref readonly var particle in particles[..system.Read(particles)])
                if (!IsWithin(particle.Position, MaxCoordinate) || !IsWithin(particle.Size, 1000))
                    findings.Add($"{Path(system.Transform)} has particles with an impossible place or size");
        }
    }

    /// <summary>Whether a thing has a solid source that can be seen: the body that it hangs on, or else anything near.</summary>
    private static bool HasSolidSource(Transform transform)
    {
        if (InTheOpen.Contains(transform.Name) || transform.Parent.OrNull() is { } parent && InTheOpen.Contains(parent.Name)) return true;
        if (transform.Owner.GetInParents<HealthComponent>() is { } body) return Array.Exists(body.Owner.GetAllInChildren<Renderer>(), IsSolid);
        var position = transform.Position;
        if (Overlap.Sphere(position, SourceDistance, triggers: false)) return true;
        foreach (var renderer in Find.All<Renderer>())
            if (IsSolid(renderer) && renderer.Bounds is var bounds && (bounds.Size is { X: < LargeSize, Z: < LargeSize } || IsRubble(renderer))
                && Vector3.Distance(bounds.Closest(position), position) < SourceDistance) return true;
        return false;
    }

    /// <summary>Whether a thing is solid. Flames, glows and dust aren't.</summary>
    private static bool IsSolid(Renderer renderer) =>
        renderer is not BatchRenderer && renderer.Enabled && !renderer.ForcedOff && renderer.Material?.Queue < Shader.Blended;

    /// <summary>Whether a thing shows a building in pieces, as which a burning tower falls together with its fires.</summary>
    private static bool IsRubble(Renderer renderer) => renderer.Material?.Name == "Rubble";

    private static bool IsWithin(float value, float limit) => MathF.Abs(value) <= limit;

    private static bool IsWithin(Vector3 value, float limit) => IsWithin(value.X, limit) && IsWithin(value.Y, limit) && IsWithin(value.Z, limit);

    private static string Path(Transform transform) => transform.Parent.OrNull() is { } parent ? $"{parent.Name}/{transform.Name}" : transform.Name;
}
