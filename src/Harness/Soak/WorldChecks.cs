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
    private const float Most = 1e9f, Farthest = 1e6f;

    /// <summary>
    /// Metres around a light or sound within which a solid thing counts as its source, and metres from which on a thing is too large
    /// for that, such as a whole meadow.
    /// </summary>
    private const float Around = .6f, Large = 5;

    /// <summary>Metres that the ring of an aimed ability may lie beside the place where it would strike.</summary>
    private const float Aimed = .1f;

    /// <summary>Number of rounds in which every component is looked at once.</summary>
    private const int RoundsPerPass = 10;

    /// <summary>
    /// Names of what may be in the open air: weather, animals, a long stream of fire, and what flashes or glows in a cloud of dust.
    /// </summary>
    private static readonly string[] InTheOpen =
        ["Butterflies", "Midges", "WindDrift", "DustMotes", "SarmakBreathLight", "Shell burst", "Blast", "Downfall"];

    private static readonly string[] WithView = ["CombatText", "HealthBar", "Flames", "WorldLife", "JuiceKit", "View"];

    private static readonly Type[] NumberTypes = [typeof(float), typeof(double), typeof(Vector2), typeof(Vector3), typeof(Quaternion)];

    /// <summary>Fields in which "not a number" says that something hasn't happened yet.</summary>
    private static readonly string[] MayBeUnset = ["beganAt", "shown"];

    private static readonly Dictionary<Type, FieldInfo[]> Fields = [];

    /// <summary>Places of all things when time began to stand still.</summary>
    private static readonly Dictionary<Transform, Vector3> Standing = [];

    private static double stoodAt;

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
        var stopped = Clock.Delta == 0 && stoodAt == Clock.Now;
        stoodAt = Clock.Now;
        if (!stopped)
        {
            // Bodies are still posed in the frame in which time stops.
            Standing.Clear();
            return;
        }
        // Even in a pause a new arena can take the place of the old one, and takes all bodies along.
        var arena = Find.Named("Arena");
        if (arena != null && Standing.TryGetValue(arena.Transform, out var stood) && stood != arena.Transform.Position) Standing.Clear();
        foreach (var thing in Find.All<Transform>())
        {
            if (thing.Owner.Get<Box>() != null || thing.Owner.GetInParents<Camera>() != null || FollowsView(thing)) continue;
            var at = thing.Position;
            if (Standing.TryGetValue(thing, out var before) && Vector3.Distance(at, before) > .01f && !IsAim(thing))
                findings.Add($"{Path(thing)} moves while time stands still");
            Standing[thing] = at;
        }
    }

    /// <summary>Whether a thing moves or turns with the camera, which may still come to rest in a pause.</summary>
    private static bool FollowsView(Transform thing)
    {
        for (var at = thing; at != null; at = at.Parent)
            if (WithView.Contains(at.Name)) return true;
        return false;
    }

    /// <summary>Whether a thing is the ring around the place where an aimed ability would strike. Players may aim in a pause.</summary>
    private static bool IsAim(Transform thing) => thing.Owner.Get<RangeRing>() != null
        && Find.First<AbilityUiBindings>() is { IsTargeting: true } abilities && abilities.TryAim(out var aim)
        && Vector3.Distance(thing.Position, aim) < Aimed;

    /// <summary>Checks that no number in a component is "not a number". Each round looks at some of the components.</summary>
    private static void Numbers(Findings findings)
    {
        var all = Find.All<Component>(includeInactive: true);
        for (var i = findings.Rounds % RoundsPerPass; i < all.Length; i += RoundsPerPass)
        {
            var type = all[i].GetType();
            if (!Fields.TryGetValue(type, out var fields)) Fields[type] = fields = FieldsOf(type);
            foreach (var field in fields)
                if (field.GetValue(all[i]) is float.NaN or double.NaN or Vector2 { X: float.NaN } or Vector3 { X: float.NaN }
                    or Quaternion { X: float.NaN })
                    findings.Add($"{all[i].Name}'s {type.Name}.{field.Name} is NaN");
        }
    }

    private static FieldInfo[] FieldsOf(Type type)
    {
        List<FieldInfo> found = [];
        for (var at = type; at != null && at != typeof(object); at = at.BaseType)
            found.AddRange(at.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                .Where(static field => Array.IndexOf(NumberTypes, field.FieldType) >= 0 && !MayBeUnset.Contains(field.Name)));
        return [.. found];
    }

    private static void Places(Findings findings)
    {
        foreach (var one in Find.All<Transform>())
            if (!IsSane(one.Position, Farthest) || !IsSane(one.LocalScale, Farthest))
                findings.Add($"{Path(one)} has an impossible place or size");
        foreach (var body in Find.All<CharacterBody>())
            if (!IsSane(body.Velocity, 1000)) findings.Add($"{body.Name} is too fast");
    }

    private static void Health(Findings findings)
    {
        foreach (var health in Find.All<HealthComponent>())
            if (!(health.MaxHealth is >= 0 and < Most) || !(health.CurrentHealth >= 0 && health.CurrentHealth <= health.MaxHealth))
                findings.Add($"{health.Name} has {health.CurrentHealth} of {health.MaxHealth}");
    }

    private static void Lights(Findings findings)
    {
        foreach (var light in Find.All<Light>())
        {
            if (!IsSane(light.Intensity, 100) || !IsSane(light.Range, 1000))
                findings.Add($"{Path(light.Transform)} is too bright or reaches too far");
            if (light.IsSun || !light.Enabled || light.Intensity < .02f) continue;
            if (!HasSolidSource(light.Transform)) findings.Add($"{Path(light.Transform)} shines in empty air", rounds: 3);
        }
    }

    private static void Sounds(Findings findings)
    {
        foreach (var source in Find.All<AudioSource>())
        {
            if (!IsSane(source.Volume, 4) || !IsSane(source.Pitch, 8)) findings.Add($"{Path(source.Transform)} has an impossible volume or pitch");
            if (!source.IsPlaying || !source.Loop || source.SpatialBlend == 0) continue;
            if (!source.PausesWithTime) findings.Add($"{Path(source.Transform)} ({source.Clip?.Name}) goes on in a pause");
            if (!HasSolidSource(source.Transform)) findings.Add($"{Path(source.Transform)} sounds in empty air", rounds: 3);
        }
    }

    private static void Particles(Findings findings)
    {
        Span<Particle> some = stackalloc Particle[8];
        foreach (var system in Find.All<ParticleSystem>())
        {
            if (!IsSane(system.Rate, 1e5f) || !IsSane(system.Lifetime.High, 1000) || !IsSane(system.Size.High, 1000))
                findings.Add($"{Path(system.Transform)} has an impossible rate, lifetime or size");
            if (system.IsEmitting && system.Rate > 0 && !HasSolidSource(system.Transform))
                findings.Add($"{Path(system.Transform)} comes out of empty air", rounds: 3);
            foreach (ref readonly var particle in some[..system.Read(some)])
                if (!IsSane(particle.Position, Farthest) || !IsSane(particle.Size, 1000))
                    findings.Add($"{Path(system.Transform)} has particles with an impossible place or size");
        }
    }

    /// <summary>Whether a thing has a solid source that can be seen: the body that it hangs on, or else anything near.</summary>
    private static bool HasSolidSource(Transform place)
    {
        if (InTheOpen.Contains(place.Name) || place.Parent.OrNull() is { } above && InTheOpen.Contains(above.Name)) return true;
        if (place.Owner.GetInParents<HealthComponent>() is { } body) return Array.Exists(body.Owner.GetAllInChildren<Renderer>(), IsSolid);
        var at = place.Position;
        if (Overlap.Sphere(at, Around, triggers: false)) return true;
        foreach (var thing in Find.All<Renderer>())
            if (IsSolid(thing) && thing.Bounds is var box && (box.Size is { X: < Large, Z: < Large } || IsRubble(thing))
                && Vector3.Distance(box.Closest(at), at) < Around) return true;
        return false;
    }

    /// <summary>Whether a thing is solid. Flames, glows and dust aren't.</summary>
    private static bool IsSolid(Renderer thing) =>
        thing is not BatchRenderer && thing.Enabled && !thing.ForcedOff && thing.Material?.Queue < Shader.Blended;

    /// <summary>Whether a thing shows a building in pieces, as which a burning tower falls together with its fires.</summary>
    private static bool IsRubble(Renderer thing) => thing.Material?.Name == "Rubble";

    private static bool IsSane(float value, float most) => MathF.Abs(value) <= most;

    private static bool IsSane(Vector3 value, float most) => IsSane(value.X, most) && IsSane(value.Y, most) && IsSane(value.Z, most);

    private static string Path(Transform place) => place.Parent.OrNull() is { } above ? $"{above.Name}/{place.Name}" : place.Name;
}
