using System.Numerics;

namespace Engine.Animation;

/// <summary>
/// Poses the bones of a body in every frame, also while game time stands still, so that later code can turn them further. The game
/// itself says how far the clips of actions have run.
/// </summary>
[OnlyOne]
public sealed class Animator : Component
{
    private static readonly List<Animator> Running = [];

    private readonly Dictionary<string, float> clipTimes = [];
    private AnimationSet? animations;
    private AnimationLayer[] layers = [];
    private Transform?[] bones = [];

    static Animator() => Stages.Animation = static () =>
    {
        foreach (var animator in Running) animator.Write();
    };

    /// <summary>The animations of this body; its bones are found by their names.</summary>
    public AnimationSet? Animations
    {
        get => animations;
        set
        {
            animations = value;
            layers = value is null ? []
                : [new(this, value) { Weight = 1 }, .. value.UpperBodyMask is null ? [] : new[] { new AnimationLayer(this, value) }];
            bones = value is null ? [] : [.. value.Bones.Select(Transform.Descendant)];
        }
    }

    public bool IsReady => animations is not null;

    public int LayerCount => layers.Length;

    /// <summary>The current gait: whole numbers are the named gaits, fractions lie between them.</summary>
    public float MoveSpeed { get; set; }

    /// <summary>Speed of the gait against its own pace; below 0 it runs backwards.</summary>
    public float MoveRate { get; set; } = 1;

    public float? Length(string clip) => animations?.Length(clip);

    /// <summary>Sets how far the clip of a state has run, from 0 to 1.</summary>
    public void SetClipTime(string state, float progress) => clipTimes[state] = progress;

    public float ClipTime(string state) => clipTimes.GetValueOrDefault(state);

    /// <summary>
    /// Starts the current clip somewhere inside, and later ones whenever the body stops or sets out, so that bodies which do so together
    /// don't breathe and walk as one.
    /// </summary>
    public void StartAt(float progress) => layers[0].StartAt(progress);

    public void CrossFade(string state, float seconds, int layer = 0) => layers[layer].CrossFade(state, seconds);

    public void SetLayerWeight(int layer, float weight) => layers[layer].Weight = weight;

    protected override void OnEnable() => Running.Add(this);

    protected override void OnDisable() => Running.Remove(this);

    private void Write()
    {
        if (animations is null) return;
        foreach (var layer in layers) layer.Advance(Clock.Delta);
        var pose = layers[0].Pose;
        var upper = layers.Length > 1 ? layers[1] : null;
        for (var i = 0; i < bones.Length; i++)
        {
            if (bones[i] is not { IsDestroyed: false } bone) continue;
            var bonePose = upper is { Weight: > 0 } && animations.UpperBodyMask![i]
                ? BonePose.Between(pose[i], upper.Pose[i], upper.Weight)
                : pose[i];
            bone.PlaceLocally(bonePose.Position, Quaternion.Normalize(bonePose.Rotation));
        }
    }
}
