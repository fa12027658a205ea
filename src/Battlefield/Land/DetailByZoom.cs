using Battlefield.Land.Form;

namespace Battlefield.Land;

/// <summary>
/// Shows plants, walls and stones in simpler forms while the camera is high above the ground at which it looks. The full forms still
/// cast the shadows, so that no shadow has to be drawn anew.
/// </summary>
[Order(200)]
internal sealed class DetailByZoom : Component
{
    /// <summary>Metres below a step at which the more detailed form returns.</summary>
    private const float ReturnMargin = 3;

    /// <summary>
    /// Number of the screen's lines for which <see cref="Steps"/> are given; more lines show more detail. A graphics card hardly notices
    /// the full forms, so it draws them from every height, and no wood changes before the player's eyes as he zooms. Only one that is too
    /// slow for the whole resolution gets simpler ones.
    /// </summary>
    private const int ReferenceLines = 720, CardReferenceLines = 360;

    /// <summary>
    /// Heights of the camera in metres from which on a simpler form is enough, on a screen with as many lines as <see cref="ReferenceLines"/>.
    /// </summary>
    private static readonly float[] Steps = [39, 84];

    private readonly List<MeshRenderer[]> things = [];
    private readonly List<MeshRenderer> small = [];
    private int step;

    public static int SimplestStep => Steps.Length;

    public LandForm Land { get; set; } = null!;

    /// <summary>
    /// Overrides the step that follows from the camera's height: 0 for everything in full, <see cref="SimplestStep"/> for the simplest
    /// forms.
    /// </summary>
    public int? Forced
    {
        get;
        set
        {
            field = value;
            if (value is { } chosen) ApplyStep(chosen);
        }
    }

    /// <param name="forms">The forms of a thing, from the most detailed to the simplest.</param>
    public void Add(params MeshRenderer[] forms)
    {
        things.Add(forms);
        Show(forms);
    }

    /// <summary>Adds something that is only shown while the camera is near.</summary>
    public void AddSmall(MeshRenderer thing)
    {
        small.Add(thing);
        thing.ForcedOff = step > 0;
    }

    protected override void OnLateUpdate()
    {
        if (Camera.Main.OrNull() is not { } camera) return;
        if (Land.TryHit(camera.Transform.Position, camera.Transform.Forward, out var seen)) RenderSettings.GroundHeight = seen.Y;
        // The simplest crowns are smooth lumps. They spare a card too little to be worth their looks.
        var (lines, simplest) = RenderSettings.IsSoftware ? (ReferenceLines, SimplestStep) : (CardReferenceLines, SimplestStep - 1);
        var height = (camera.Transform.Position.Y - RenderSettings.GroundHeight) * lines / camera.DetailLines;
        var next = Math.Min(step, simplest);
        while (next < simplest && height > Steps[next]) next++;
        while (next > 0 && height < Steps[next - 1] - ReturnMargin) next--;
        ApplyStep(Forced ?? next);
    }

    private void ApplyStep(int next)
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
