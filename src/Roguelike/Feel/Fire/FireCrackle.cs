namespace Roguelike.Feel;

/// <summary>Plays the crackling of the three fires that are nearest to the player's ears.</summary>
public sealed class FireCrackle : Component
{
    private const int MaxVoices = 3;
    private const float Volume = .5f;

    /// <summary>Metres up to which a fire is at its loudest, and from which it isn't heard.</summary>
    private const float Near = 1.5f, Range = 16;

    /// <summary>Seconds after which the nearest fires are looked for again.</summary>
    private const float SearchSeconds = .25f;

    private readonly AudioSource[] voices = new AudioSource[MaxVoices];

    /// <summary>The fire that each voice plays, or null for an idle voice.</summary>
    private readonly FlameCards?[] playedFires = new FlameCards?[MaxVoices];

    /// <summary>The nearest fires in their order, and the square of the metres to each.</summary>
    private readonly FlameCards?[] nearest = new FlameCards?[MaxVoices];
    private readonly float[] distances = new float[MaxVoices];
    private readonly Dice dice = new(16);
    private bool configured;
    private double nextSearch;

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
        if (!configured || Clock.RealNow < nextSearch) return;
        nextSearch = Clock.RealNow + SearchSeconds;
        var ear = AudioListener.Current;
        if (ear == null) return;
        FindNearest(ear.Transform.Position);
        for (var i = 0; i < MaxVoices; i++)
        {
            if (playedFires[i] != null && Array.IndexOf(nearest, playedFires[i]) >= 0) continue;
            voices[i].Stop();
            playedFires[i] = null;
        }
        foreach (var fire in nearest)
            if (fire != null && Array.IndexOf(playedFires, fire) < 0) Play(fire);
    }

    /// <summary>Fills the list of the nearest fires that burn. Each fire is inserted in its place, and pushes out the farthest.</summary>
    private void FindNearest(Vector3 ear)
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

    private void Play(FlameCards fire)
    {
        var free = Array.IndexOf(playedFires, null);
        if (free < 0) return;
        var voice = voices[free];
        playedFires[free] = fire;
        voice.Transform.Position = fire.Transform.Position;
        voice.Play();
        // Fires that start at different places of the loop don't sound like one.
        voice.Position = dice.Between(0, .95f) * voice.Clip!.Length;
    }
}
