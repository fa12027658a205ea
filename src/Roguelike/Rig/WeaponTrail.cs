namespace Roguelike.Rig;

/// <summary>The streak that a fast blade leaves for a moment. It is updated after all poses, so that it follows the blade exactly.</summary>
[Order(10600)]
public sealed class WeaponTrail : Component
{
    private const int MaxSamples = 24;

    /// <summary>Seconds that a streak lasts, and in which it appears.</summary>
    private const float Life = .12f, AppearSeconds = .04f;

    /// <summary>Metres a second of the tip at which a streak begins to show, and at which it shows fully.</summary>
    private const float StartSpeed = 7, FullSpeed = 14;

    /// <summary>Lengths of the blade above which a step of its tip in one frame is a jump and no swing.</summary>
    private const float JumpBlades = 2.6f;

    /// <summary>Width of the streak as a share of the blade's length.</summary>
    private const float Width = .6f;

    /// <summary>Factor for the texture's colours, since the streak is brighter than white.</summary>
    private const float Glow = 2;

    /// <summary>Share of the background that the streak covers, since light that is only added vanishes on a bright meadow.</summary>
    private const float Cover = .55f;

    /// <summary>
    /// Share of the blade's length by which the streak's inner edge leans aside, since a cut seen along its plane would have no area.
    /// </summary>
    private const float EdgeLean = .38f;

    /// <summary>Metres by which the streak is drawn nearer to the camera.</summary>
    private const float CameraOffset = .06f;

    private static Material? shared;

    private readonly List<Sample> samples = new(MaxSamples);
    private RigAnimator? rig;

    /// <summary>Place of the tip in the frame before, as the body sees it, and from the body's middle without its turning.</summary>
    private (Vector3 Local, Vector3 Offset)? lastTip;

    private Mesh? mesh;
    private MeshRenderer? ribbon;

    /// <summary>The bone that holds the blade.</summary>
    public Transform? Hand { get; set; }

    public Vector3 TipLocal { get; set; }

    /// <summary>Colour of the streaks of this blade, in place of the blow's.</summary>
    public Colour? EdgeTint { get; set; }

    public bool Fitted => Hand != null && TipLocal != default;

    public bool TryGetBlade(out Vector3 hilt, out Vector3 tip)
    {
        (hilt, tip) = Fitted ? (Hand!.Position, Hand.PointToWorld(TipLocal)) : default;
        return Fitted;
    }

    protected override void OnCreate()
    {
        rig = Get<RigAnimator>();
        const int corners = MaxSamples * 2;
        mesh = new("WeaponTrail") { Positions = new Vector3[corners], Colours = new Vector4[corners], Uv0 = new Vector4[corners] };
        mesh.Triangles =
            [.. Enumerable.Range(0, MaxSamples - 1).SelectMany(static i => new[] { 2 * i, 2 * i + 1, 2 * i + 2, 2 * i + 2, 2 * i + 1, 2 * i + 3 })];
        ribbon = new SceneObject("WeaponTrail").Add<MeshRenderer>();
        ribbon.Mesh = mesh;
        ribbon.Shadows = ShadowMode.Off;
        ribbon.Enabled = false;
    }

    protected override void OnDisable()
    {
        samples.Clear();
        lastTip = null;
        if (ribbon != null) ribbon.Enabled = false;
    }

    protected override void OnDestroy()
    {
        if (ribbon != null) ribbon.Owner.Destroy();
        mesh?.Dispose();
    }

    protected override void OnLateUpdate()
    {
        if (rig != null && Clock.Delta > 0 && TryGetBlade(out var hilt, out var tip)) AddSample(rig, hilt, tip);
        samples.RemoveAll(static sample => Clock.Now - sample.Time > Life);
        ribbon!.Enabled = samples.Count > 1 && samples.Exists(static sample => sample.Strength > 0);
        if (ribbon.Enabled) Draw();
    }

    /// <summary>Returns the material of all streaks. It is brightest along the tip's path, and fades with age and towards the hand.</summary>
    private static Material SharedMaterial()
    {
        if (shared is not null) return shared;
        const int size = 32;
        var pixels = new byte[size * size * 4];
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
            {
                // From the hand to the tip the streak grows denser, and its outermost sixth is a bright edge.
                float across = (y + .5f) / size, along = Smooth.Ease((x + .5f) / size);
                var (body, edge) = (MathF.Pow(across, 2.2f) * along, Math.Clamp((across - .84f) * 6, 0, 1) * along);
                var at = (y * size + x) * 4;
                pixels[at] = pixels[at + 1] = pixels[at + 2] = (byte)(255 * (Cover * body + edge) / Glow);
                pixels[at + 3] = (byte)(255 * Cover * body);
            }
        shared = new(Shader.Find("Sprites/Default"))
        {
            Texture = new(size, size, pixels, name: "WeaponTrail") { Repeats = false },
            Colour = new(Glow, Glow, Glow), Blend = BlendMode.Premultiplied,
        };
        return shared;
    }

    private void AddSample(RigAnimator animator, Vector3 hilt, Vector3 tip)
    {
        var whirls = animator.Current == RigAnimator.Action.Whirlwind;
        var (local, offset) = (Transform.PointToLocal(tip), tip - Transform.Position);
        // In a whirl the blade may be held still while the whole body turns.
        var step = lastTip is not { } last ? 0
            : whirls ? Vector3.Distance(offset, last.Offset) : Vector3.Distance(local, last.Local) * Transform.Scale.X;
        var speed = step / Clock.Delta;
        lastTip = (local, offset);
        var cuts = whirls || animator.Current is >= RigAnimator.Action.Light1 and <= RigAnimator.Action.Heavy && animator.InCut;
        var strength = cuts ? Smooth.Share(StartSpeed, FullSpeed, speed) : 0;
        if (samples.Count > 0 && Vector3.Distance(samples[^1].Tip, tip) > JumpBlades * Vector3.Distance(hilt, tip)) samples.Clear();
        // The streak begins faint, since one frame of a cut is no arc yet.
        strength = MathF.Min(strength, samples.LastOrDefault().Strength + Clock.Delta / AppearSeconds);
        // If frames come faster than the samples can hold for a streak's life, the newest one is replaced.
        if (samples.Count > 1 && samples[^1].Time - samples[^2].Time < Life / MaxSamples) samples.RemoveAt(samples.Count - 1);
        else if (samples.Count == MaxSamples) samples.RemoveAt(0);
        var heavy = whirls || animator.Current == RigAnimator.Action.Heavy;
        var colour = EdgeTint ?? (heavy ? new(1, .8f, .42f) : new(.85f, .93f, 1));
        samples.Add(new(Vector3.Lerp(hilt, tip, .25f), tip, Clock.Now, strength, colour));
    }

    private void Draw()
    {
        ribbon!.Material ??= SharedMaterial();
        var view = Camera.Main;
        var eye = view != null ? view.Transform.Position : samples[^1].Hilt;
        for (var i = 0; i < MaxSamples; i++)
        {
            var sample = Interpolate(i * (samples.Count - 1f) / (MaxSamples - 1));
            var fade = 1 - Math.Clamp((float)(Clock.Now - sample.Time) / Life, 0, 1);
            var (blade, toCamera) = (sample.Hilt - sample.Tip, (eye - sample.Tip).Unit());
            var sideways = Vector3.Cross(Vector3.UnitY, toCamera).Unit();
            var edgeOn = MathF.Abs(Vector3.Dot(blade.Unit(), toCamera));
            mesh!.Positions[2 * i] = sample.Tip + Width * (blade + sideways * (EdgeLean * edgeOn * blade.Length())) + toCamera * CameraOffset;
            mesh.Positions[2 * i + 1] = sample.Tip + toCamera * CameraOffset;
            mesh.Colours[2 * i] = mesh.Colours[2 * i + 1] = (Vector4)(sample.Colour with { A = 1 }) * (sample.Strength * fade * fade);
            (mesh.Uv0[2 * i], mesh.Uv0[2 * i + 1]) = (new(fade, 0, 0, 0), new(fade, 1, 0, 0));
        }
        mesh!.WithBounds().MarkChanged();
    }

    /// <summary>
    /// Returns a sample between two others. A blade covers metres in a frame, so it is turned between samples, and one frame alone
    /// already draws an arc.
    /// </summary>
    private Sample Interpolate(float position)
    {
        var index = Math.Min((int)position, samples.Count - 2);
        var (share, from, to) = (position - index, samples[index], samples[index + 1]);
        var (before, after) = (samples[Math.Max(index - 1, 0)], samples[Math.Min(index + 2, samples.Count - 1)]);
        var hilt = Curve(before.Hilt, from.Hilt, to.Hilt, after.Hilt);
        var blade = Curve(before.Blade, from.Blade, to.Blade, after.Blade);
        return to with
        {
            Hilt = hilt,
            Tip = hilt + blade.Unit() * float.Lerp(from.Blade.Length(), to.Blade.Length(), share),
            Time = double.Lerp(from.Time, to.Time, share),
            Strength = float.Lerp(from.Strength, to.Strength, share),
        };

        // A handle is a third of the tangent, which is half of the way between a point's neighbours.
        Vector3 Curve(Vector3 before, Vector3 from, Vector3 to, Vector3 after) =>
            Vectors.Bezier(from, from + (to - before) / 6, to - (after - from) / 6, to, share);
    }

    private readonly record struct Sample(Vector3 Hilt, Vector3 Tip, double Time, float Strength, Colour Colour)
    {
        public Vector3 Blade => Tip - Hilt;
    }
}
