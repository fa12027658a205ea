using System.Numerics;
using Content.Lights;

namespace Harness.Replay;

/// <summary>Lists the lamps and fires that light the ground at night.</summary>
public static class LocalLightingProbe
{
    public static View Read(Camera? camera) => new()
    {
        Night = LocalLightField.Night, Field = LocalLightField.IsLit,
        Emitters =
        [
            .. Find.All<LocalLightSource>().SelectMany(source => source.Lights.Select(light => new Emitter(
                source.Name, light.Radius, light.Intensity(LocalLightField.Night, Clock.Now), light.At, ReplaySurvey.Seen(light.At, camera)))),
        ],
    };

    public sealed record View
    {
        /// <summary>Darkness, from 0 by day to 1 at night.</summary>
        public float Night { get; init; }

        /// <summary>Whether these lights fall on the ground now.</summary>
        public bool Field { get; init; }

        public Emitter[] Emitters { get; init; } = [];
    }

    public sealed record Emitter(string Owner, float Radius, float Intensity, Vector3 Position, Vector3 Screen);
}
