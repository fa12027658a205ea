using System.Numerics;
using Engine.Effects;

namespace Harness.Soak;

/// <summary>What must always be so of lights, sounds, particles and numbers, in both games.</summary>
internal static class WorldChecks
{
    /// <summary>The largest number, and the farthest place, that a message to guests may carry.</summary>
    private const float Most = 1e9f, Farthest = 1e6f;

    /// <summary>Metres around a fire within which something solid belongs to it, and from which on that is a landscape.</summary>
    private const float Around = .6f, Large = 20;

    /// <summary>Particles that belong to the weather and to animals.</summary>
    private static readonly string[] InTheOpen = ["Butterflies", "WindDrift", "DustMotes"];

    public static readonly (string Name, Action<Findings> Ask)[] All =
    [
        ("places", Places),
        ("health", Health),
        ("lights", Lights),
        ("sounds", Sounds),
        ("particles", Particles),
    ];

    private static void Places(Findings findings)
    {
        foreach (var one in Find.All<Transform>())
            if (!IsSane(one.Position, Farthest) || !IsSane(one.LocalScale, Farthest)) findings.Add($"{Path(one)} is nowhere, or too far or large");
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
            if (!IsSane(light.Intensity, 100) || !IsSane(light.Range, 1000)) findings.Add($"{Path(light.Transform)} is too bright or reaches too far");
            if (light.IsSun || !light.Enabled || light.Intensity < .02f) continue;
            if (!HasCompany(light.Transform)) findings.Add($"{Path(light.Transform)} shines in empty air", rounds: 3);
        }
    }

    private static void Sounds(Findings findings)
    {
        foreach (var source in Find.All<AudioSource>())
        {
            if (!IsSane(source.Volume, 4) || !IsSane(source.Pitch, 8)) findings.Add($"{Path(source.Transform)} has no volume or pitch");
            if (!source.IsPlaying || !source.Loop || source.Spatial == 0) continue;
            if (!source.RestsWithTime) findings.Add($"{Path(source.Transform)} ({source.Clip?.Name}) goes on in a pause");
            if (!HasCompany(source.Transform)) findings.Add($"{Path(source.Transform)} sounds in empty air", rounds: 3);
        }
    }

    private static void Particles(Findings findings)
    {
        Span<Particle> some = stackalloc Particle[8];
        foreach (var system in Find.All<ParticleSystem>())
        {
            if (!IsSane(system.Rate, 1e5f) || !IsSane(system.Lifetime.High, 1000) || !IsSane(system.Size.High, 1000))
                findings.Add($"{Path(system.Transform)} has no rate, lifetime or size");
            if (system.IsEmitting && system.Rate > 0 && !InTheOpen.Contains(system.Name) && !HasCompany(system.Transform)) findings.Add($"{Path(system.Transform)} comes out of empty air", rounds: 3);
            foreach (ref readonly var particle in some[..system.Read(some)])
                if (!IsSane(particle.Position, Farthest) || !IsSane(particle.Size, 1000)) findings.Add($"{Path(system.Transform)} sends particles nowhere");
        }
    }

    /// <summary>
    /// Whether something solid can be seen where a thing is: the body that it hangs on, or else anything within a metre.
    /// </summary>
    private static bool HasCompany(Transform place)
    {
        if (place.Owner.GetInParents<HealthComponent>() is { } body) return Array.Exists(body.Owner.GetAllInChildren<Renderer>(), IsSolid);
        var at = place.Position;
        if (Overlap.Sphere(at, Around, triggers: false)) return true;
        foreach (var thing in Find.All<Renderer>())
            if (IsSolid(thing) && thing.Bounds is var box && box.Size is { X: < Large, Z: < Large } && Vector3.Distance(box.Closest(at), at) < Around) return true;
        return false;
    }

    /// <summary>Flames, glows and dust don't count.</summary>
    private static bool IsSolid(Renderer thing) =>
        thing is not BatchRenderer && thing.Enabled && !thing.ForcedOff && thing.Material?.Queue < Shader.Blended;

    private static bool IsSane(float value, float most) => MathF.Abs(value) <= most;

    private static bool IsSane(Vector3 value, float most) => IsSane(value.X, most) && IsSane(value.Y, most) && IsSane(value.Z, most);

    private static string Path(Transform place) => place.Parent.OrNull() is { } above ? $"{above.Name}/{place.Name}" : place.Name;
}
