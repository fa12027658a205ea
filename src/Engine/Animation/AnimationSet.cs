namespace Engine.Animation;

/// <summary>The animations of one kind of body, shared by every body of that kind.</summary>
/// <param name="bones">Names of the bones, parents first, in the order of the clips' poses.</param>
public sealed class AnimationSet(string[] bones)
{
    /// <summary>Name of the state in which a body stands about.</summary>
    public const string Idle = "Idle";

    /// <summary>Name of the state in which a body walks or runs.</summary>
    public const string Move = "Move";

    public IReadOnlyList<string> Bones { get; } = bones;

    /// <summary>The clip of each state but <see cref="Move"/>, which plays the <see cref="Gaits"/>.</summary>
    public Dictionary<string, AnimationClip> States { get; init; } = [];

    /// <summary>Clips of the gaits from slow to fast, with equally many from each named gait to the next.</summary>
    public AnimationClip[] Gaits { get; init; } = [];

    /// <summary>Number of clips from one named gait to the next.</summary>
    public int StepsBetweenGaits { get; init; } = 1;

    /// <summary>
    /// The rate at which each of <see cref="Gaits"/> runs at its own pace, ascending. Only for a body with one named gait that steps
    /// differently at different rates.
    /// </summary>
    public float[] GaitRates { get; init; } = [];

    /// <summary>Marks the bones that a second layer moves; null means only one layer.</summary>
    public bool[]? UpperBodyMask { get; init; }

    /// <summary>Returns the seconds that a round of a gait takes at rate 1.</summary>
    public float CycleSeconds(int gait) => Gaits[gait].Seconds * (GaitRates.Length > 0 ? GaitRates[gait] : 1);

    /// <summary>Returns the length of a clip in seconds, by its name; null when there is none.</summary>
    public float? Length(string clip)
    {
        var gait = Array.FindIndex(Gaits, gait => gait.Name == clip);
        return gait >= 0 ? CycleSeconds(gait) : States.GetValueOrDefault(clip)?.Seconds;
    }
}
