namespace Roguelike.Feel;

/// <summary>Hit stops, slow motion after a cleared wave, and camera shake.</summary>
public sealed class GameFeel : Component
{
    /// <summary>Speeds of the game during a hit stop, and after a cleared wave.</summary>
    private const float HitStopScale = .05f, SlowMotion = .3f;

    /// <summary>Metres from the camera to its subject.</summary>
    private const float SubjectDistance = 7;

    /// <summary>Metres from the subject up to which a shake has its full strength.</summary>
    private const float FullShakeReach = 3;

    private static GameFeel? instance;

    private Routine? active;
    private double stopUntil;

    /// <summary>Whether hit stops and slow motion are left out; cameras still shake.</summary>
    public static bool SuppressTimeEffects { get; set; }

    public static GameFeel Instance
    {
        get
        {
            if (instance != null) return instance;
            SceneObject holder = new("GameFeel");
            Game.KeepAcrossScenes(holder);
            instance = holder.Add<GameFeel>();
            return instance;
        }
    }

    /// <summary>
    /// Nearly stops the game for some seconds of real time. If several hit stops overlap, the latest end counts. A host's clock moves his
    /// guests' heroes too, who would stop in the middle of a run, so there are none while he has guests.
    /// </summary>
    public static void Hitstop(float seconds)
    {
        if (!SuppressTimeEffects && !RoguelikeNetworkManager.HasGuests) Instance.Stop(seconds);
    }

    public static void WaveClearSlomo()
    {
        if (SuppressTimeEffects) return;
        Instance.active?.Stop();
        Instance.active = Instance.Run(SlomoRoutine());
    }

    /// <summary>Shakes the follow camera, the more the nearer the place is to the camera's subject.</summary>
    /// <param name="reach">Metres from the subject beyond which nothing shakes.</param>
    public static void ShakeAt(Vector3 at, float intensity, float duration, float reach)
    {
        if (Find.First<ThirdPersonCamera>() is not { } camera) return;
        var subject = camera.Transform.Position + camera.Transform.Forward * SubjectDistance;
        var weight = 1 - Math.Clamp((Vector3.Distance(subject, at) - FullShakeReach) / MathF.Max(reach - FullShakeReach, 1), 0, 1);
        if (weight > .05f) camera.Shake(weight * weight * intensity, duration);
    }

    private void Stop(float seconds)
    {
        var until = Clock.RealNow + seconds;
        if (active is { IsDone: false })
        {
            stopUntil = Math.Max(stopUntil, until);
            return;
        }
        stopUntil = until;
        active = Run(HitstopRoutine());
    }

    private IEnumerator<Wait> HitstopRoutine()
    {
        GameTime.Feel = HitStopScale;
        while (Clock.RealNow < stopUntil) yield return Wait.Frame;
        GameTime.Feel = 1;
    }

    /// <summary>Slows the game down, and lets it return to its normal speed within half a second.</summary>
    private static IEnumerator<Wait> SlomoRoutine()
    {
        GameTime.Feel = SlowMotion;
        yield return Wait.RealSeconds(.45f);
        for (var elapsed = 0f; elapsed < .5f;)
        {
            elapsed += Clock.RealDelta;
            GameTime.Feel = float.Lerp(SlowMotion, 1, Math.Clamp(2 * elapsed, 0, 1));
            yield return Wait.Frame;
        }
        GameTime.Feel = 1;
    }
}
