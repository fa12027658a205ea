namespace Roguelike.Feel;

/// <summary>Plays the crackling of the three fires that are nearest to the player's ears.</summary>
public sealed class FireCrackle : Component
{
    private const int MaxVoices = 3;
    private const float Range = 16, Volume = .5f, Near = 1.5f, PickSeconds = .25f;

    private readonly AudioSource[] voices = new AudioSource[MaxVoices];
    private readonly FlameCards?[] voiced = new FlameCards?[MaxVoices], nearest = new FlameCards?[MaxVoices];
    private readonly float[] distances = new float[MaxVoices];
    private readonly Dice dice = new(16);
    private bool configured;
    private double nextPick;

    public void Configure(SoundClip loop, int priority)
    {
        for (var i = 0; i < MaxVoices; i++)
        {
            var voice = voices[i] = new SceneObject($"FireCrackle{i}", Transform).Add<AudioSource>();
            (voice.Clip, voice.Loop, voice.Priority, voice.Volume) = (loop, true, priority, Volume);
            (voice.SpatialBlend, voice.Near, voice.Far, voice.PausesWithTime) = (1, Near, Range, true);
        }
        configured = true;
    }

    protected override void OnUpdate()
    {
        if (!configured || Clock.RealNow < nextPick) return;
        nextPick = Clock.RealNow + PickSeconds;
        var ear = AudioListener.Current;
        if (ear == null) return;
        Pick(ear.Transform.Position);
        for (var i = 0; i < MaxVoices; i++)
        {
            if (voiced[i] != null && Array.IndexOf(nearest, voiced[i]) >= 0) continue;
            voices[i].Stop();
            voiced[i] = null;
        }
        foreach (var fire in nearest)
            if (fire != null && Array.IndexOf(voiced, fire) < 0) Voice(fire);
    }

    private void Pick(Vector3 ear)
    {
        Array.Clear(nearest);
        Array.Fill(distances, Range * Range);
        foreach (var fire in FlameCards.SceneFires)
        {
            if (!fire.Audible) continue;
            var distance = Vector3.DistanceSquared(fire.Transform.Position, ear);
            for (var slot = 0; slot < MaxVoices; slot++)
            {
                if (distance >= distances[slot]) continue;
                for (var later = MaxVoices - 1; later > slot; later--)
                    (nearest[later], distances[later]) = (nearest[later - 1], distances[later - 1]);
                (nearest[slot], distances[slot]) = (fire, distance);
                break;
            }
        }
    }

    private void Voice(FlameCards fire)
    {
        var free = Array.IndexOf(voiced, null);
        if (free < 0) return;
        var voice = voices[free];
        voiced[free] = fire;
        voice.Transform.Position = fire.Transform.Position;
        voice.Play();
        voice.Position = dice.Between(0, .95f) * voice.Clip!.Length;
    }
}
