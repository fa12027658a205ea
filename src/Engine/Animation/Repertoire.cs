namespace Engine.Animation;

/// <summary>All that one kind of body can do. Shared by every body of that kind.</summary>
/// <param name="bones">The names, parents first, in the order of the clips' poses.</param>
public sealed class Repertoire(string[] bones)
{
    public const string Idle = "Idle", Move = "Move";

    public IReadOnlyList<string> Bones { get; } = bones;

    /// <summary>What each state plays. "Move" is not among them: it plays the gaits.</summary>
    public Dictionary<string, AnimationClip> States { get; init; } = [];

    /// <summary>From slow to fast, evenly spread over the gaits that have a name of their own.</summary>
    public AnimationClip[] Gaits { get; init; } = [];

    /// <summary>How many clips lead from one named gait to the next.</summary>
    public int StepsBetweenGaits { get; init; } = 1;

    /// <summary>
    /// For a body with one named gait that steps in another way at another rate: the rate at which each of <see cref="Gaits"/>
    /// runs at its own pace, rising.
    /// </summary>
    public float[] GaitRates { get; init; } = [];

    /// <summary>The bones that a second layer moves; without any there is only one layer.</summary>
    public bool[]? Upper { get; init; }

    /// <summary>Seconds that a round of a gait takes at rate 1.</summary>
    public float Round(int gait) => Gaits[gait].Seconds * (GaitRates.Length > 0 ? GaitRates[gait] : 1);

    /// <summary>Seconds of a clip by its name.</summary>
    public float? Length(string clip)
    {
        var gait = Array.FindIndex(Gaits, gait => gait.Name == clip);
        return gait >= 0 ? Round(gait) : States.GetValueOrDefault(clip)?.Seconds;
    }
}
