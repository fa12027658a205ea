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

    /// <summary>The bones that a second layer moves; without any there is only one layer.</summary>
    public bool[]? Upper { get; init; }

    /// <summary>Seconds of a clip by its name.</summary>
    public float? Length(string clip) =>
        Array.Find(Gaits, gait => gait.Name == clip)?.Seconds ?? States.GetValueOrDefault(clip)?.Seconds;
}
