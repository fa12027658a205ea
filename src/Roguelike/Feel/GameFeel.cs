namespace Roguelike.Feel;

/// <summary>Hit stops, slow motion after a cleared wave and as a boss falls, and camera shake.</summary>
public sealed class GameFeel : Component
{
    /// <summary>Speed of the game during a hit stop.</summary>
    private const float HitStopScale = .05f;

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

    /// <summary>Nearly stops the game for some seconds of real time. If several hit stops overlap, the latest end counts.</summary>
    public static void Hitstop(float seconds)
    {
        if (!SuppressTimeEffects) Instance.Stop(seconds);
    }

    public static void WaveClearSlomo() => SlowDown(scale: .3f, seconds: .45f, easeSeconds: .5f);

    /// <summary>Slows the fall of a boss, until shortly before his body hits the ground.</summary>
    public static void BossFallSlomo() => SlowDown(scale: .2f, seconds: .9f, easeSeconds: 1.2f);

    /// <summary>Shakes the follow camera, the more the nearer the place is to the camera's subject.</summary>
    /// <param name="reach">Metres from the subject beyond which nothing shakes.</param>
    public static void ShakeAt(Vector3 at, float intensity, float duration, float reach)
    {
        if (Find.First<ThirdPersonCamera>() is not { } camera) return;
        var subject = camera.Transform.Position + camera.Transform.Forward * SubjectDistance;
        var weight = 1 - Math.Clamp((Vector3.Distance(subject, at) - FullShakeReach) / MathF.Max(reach - FullShakeReach, 1), 0, 1);
        if (weight > .05f) camera.Shake(weight * weight * intensity, duration);
    }

    /// <summary>Slows the game to a share of its speed for some seconds of real time, and lets it return to its speed over others.</summary>
    private static void SlowDown(float scale, float seconds, float easeSeconds)
    {
        if (SuppressTimeEffects) return;
        Instance.active?.Stop();
        Instance.active = Instance.Run(SlomoRoutine(scale, seconds, easeSeconds));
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

    private static IEnumerator<Wait> SlomoRoutine(float scale, float seconds, float easeSeconds)
    {
        GameTime.Feel = scale;
        yield return Wait.RealSeconds(seconds);
        for (var elapsed = 0f; elapsed < easeSeconds;)
        {
            elapsed += Clock.RealDelta;
            GameTime.Feel = float.Lerp(scale, 1, Math.Clamp(elapsed / easeSeconds, 0, 1));
            yield return Wait.Frame;
        }
        GameTime.Feel = 1;
    }
}
