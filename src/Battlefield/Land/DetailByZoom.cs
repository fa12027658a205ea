using Battlefield.Land.Form;

namespace Battlefield.Land;

/// <summary>
/// Finds out how high the camera is above what it looks at, and shows plants, walls and stones in plainer forms while that is far. They go
/// on throwing the shadows of the full form, so that no shadow has to be drawn anew.
/// </summary>
[Order(200)]
internal sealed class DetailByZoom : Component
{
    /// <summary>How far below a step the fuller form returns.</summary>
    private const float Slack = 3;

    /// <summary>From so many metres up a plainer form will do in a picture of 720 lines.</summary>
    private static readonly float[] Steps = [39, 84];

    private readonly List<MeshRenderer[]> things = [];
    private readonly List<MeshRenderer> small = [];
    private int step;

    public static int Plainest => Steps.Length;

    public LandForm Land { get; set; } = null!;

    /// <summary>Set, it takes the place of what the height says: 0 for everything in full, <see cref="Plainest"/> for the plainest forms.</summary>
    public int? Forced
    {
        get;
        set
        {
            field = value;
            if (value is { } chosen) StepTo(chosen);
        }
    }

    /// <param name="forms">From the fullest to the plainest.</param>
    public void Add(params MeshRenderer[] forms)
    {
        things.Add(forms);
        Show(forms);
    }

    /// <summary>What only is there while the camera is near.</summary>
    public void AddSmall(MeshRenderer thing)
    {
        small.Add(thing);
        thing.ForcedOff = step > 0;
    }

    protected override void OnLateUpdate()
    {
        if (Camera.Main.OrNull() is not { } camera) return;
        if (Land.TryHit(camera.Transform.Position, camera.Transform.Forward, out var seen)) RenderSettings.GroundHeight = seen.Y;
        var height = (camera.Transform.Position.Y - RenderSettings.GroundHeight) * 720 / camera.Lines;
        var next = step;
        while (next < Steps.Length && height > Steps[next]) next++;
        while (next > 0 && height < Steps[next - 1] - Slack) next--;
        StepTo(Forced ?? next);
    }

    private void StepTo(int next)
    {
        if (next == step) return;
        step = next;
        foreach (var forms in things) Show(forms);
        foreach (var thing in small) thing.ForcedOff = step > 0;
    }

    private void Show(MeshRenderer[] forms)
    {
        var shown = Math.Min(step, forms.Length - 1);
        if (forms[0].Shadows == ShadowMode.Off) forms[0].ForcedOff = shown > 0;
        else forms[0].Shadows = shown > 0 ? ShadowMode.Only : ShadowMode.On;
        for (var form = 1; form < forms.Length; form++) forms[form].ForcedOff = form != shown;
    }
}
