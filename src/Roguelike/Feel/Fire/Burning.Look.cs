namespace Roguelike.Feel;

public sealed partial class Burning
{
    private const string Head = "Head";

    private static readonly Colour BurnTint = new(1, .72f, .5f);

    /// <summary>Places where flames stick to a body, with their sizes. Of each row, the first bone that the body has is used.</summary>
    private static readonly (string[] Bones, float Size)[] LickSpots =
    [
        (["Spine02", "Spine01", "Spine"], 1), (["LeftArm", "LeftShoulder"], .75f), (["RightArm", "RightShoulder"], .65f),
        (["LeftForeArm"], .45f), (["Hips"], .6f), (["RightUpLeg", "RightLeg"], .45f),
    ];

    /// <summary>Places along a serpent. They cover its whole length, since its head is sometimes high up and sometimes on the ground.</summary>
    private static readonly (string[] Bones, float Size)[] CoilSpots =
        [(["Spine04"], 1), (["Spine07"], 1.3f), (["Spine10"], 1.3f), (["Spine13"], 1.3f), (["Spine16"], 1), (["Spine18"], .8f)];

    /// <summary>Metres of height for which a serpent's flames, sparks and smoke are made.</summary>
    private const float CoilHeight = 5;

    /// <summary>The flames on the body, made when it first burns and kept for the next time.</summary>
    private Transform[]? licks;
    private Vector3[] lickScales = [];
    private ParticleSystem? sparks, smoke;
    private AudioSource? crackle;

    private void Show(float seconds)
    {
        if (!IsBurning) nextTick = Clock.Now + 1;
        until = Clock.Now + seconds + Margin;
        if (licks is null) Build();
        foreach (var lick in licks!) lick.Owner.SetActive(true);
        sparks!.Play();
        smoke!.Play();
        var flash = Get<HitFlash>();
        if (flash != null) flash.Shimmer(BurnTint, seconds);
        if (!crackle!.IsPlaying) crackle.Play();
    }

    private void PutOut()
    {
        foreach (var lick in licks!) lick.Owner.SetActive(false);
        sparks!.Stop();
        smoke!.Stop();
        crackle!.Stop();
    }

    private void Flicker()
    {
        var now = Clock.Now;
        for (var i = 0; i < licks!.Length; i++)
        {
            // Two waves of different lengths, so that no two flames move alike.
            var height = .7f + .55f * (.5f + .25f * (float)Math.Sin(1.7f * i + now * (2.3f * i + 9)) + .25f * (float)Math.Sin(now * (i + 15.1f) + i));
            licks[i].LocalScale = lickScales[i] * new Vector3(1, height, 1);
        }
    }

    private void Build()
    {
        var height = MakeLicks();
        sparks = MakeSparks(Transform, height);
        smoke = MakeSmoke(Transform, height);
        // Giants are small bodies scaled up, so the height is divided by their scale.
        foreach (var particles in (ReadOnlySpan<Transform>)[sparks.Transform, smoke.Transform])
            particles.LocalPosition /= MathF.Max(.01f, Transform.Scale.Y);
        crackle = Add<AudioSource>();
        (crackle.Clip, crackle.Loop, crackle.Volume) = (Crackle, true, .5f);
        (crackle.SpatialBlend, crackle.Near, crackle.Far, crackle.PausesWithTime) = (1, 3, 30, true);
    }

    /// <summary>Attaches flames to the bones, and returns how tall the body is.</summary>
    private float MakeLicks()
    {
        // A serpent takes the place of a giant, who is then invisible, and so would be flames on his bones.
        var coil = Owner.GetInChildren<SerpentRig>();
        var (body, flameSpots) = coil != null ? (coil.Transform, CoilSpots) : (Transform, LickSpots);
        var head = body.Descendant(Head);
        // The head's joint lies at nine tenths of a body's height. Without one, the body counts as a man's.
        var height = 1.8f;
        if (coil != null) height = CoilHeight;
        else if (head != null) height = MathF.Max(.5f, (head.Position.Y - Transform.Position.Y) / .9f);
        List<Transform> flames = [];
        foreach (var (names, size) in flameSpots)
        {
            var bone = names.Select(body.Descendant).FirstOrDefault(static found => found != null);
            if (bone == null) continue;
            var scale = MathF.Max(.01f, bone.Scale.X);
            var flame = MakeFlame(bone, height * .26f * size / scale, height * .36f * size / scale, count: 2).Transform;
            foreach (var card in flame.Children) card.LocalPosition += new Vector3(0, 0, height * .1f / scale);
            flames.Add(flame);
        }
        if (flames.Count == 0)
        {
            var flame = MakeFlame(Transform, height * .3f, height * .45f, count: 2).Transform;
            flame.LocalPosition = new(0, height * .55f, 0);
            flames.Add(flame);
        }
        licks = [.. flames];
        lickScales = [.. flames.Select(static flame => flame.LocalScale)];
        Log.Info($"[Roguelike] burn licks: {licks.Length} on {Name} (body {height:F2} m)");
        return height;
    }
}
