using Battlefield.Campaign;
using Content.Sounds;
using Engine.Audio;

namespace Battlefield.Audio;

/// <summary>
/// Plays the sounds of the pages between battles: the open air by day, and the ticks of pressed buttons, as in a battle. It goes on from
/// page to page.
/// </summary>
public sealed class MenuAmbience : Component
{
    private const float FadeSeconds = 1.5f;

    private DayNightAmbience? air;
    private FieldSounds? sounds;

    /// <summary>Begins to play for a page, unless an earlier one has begun.</summary>
    public static void Open()
    {
        if (Find.First<MenuAmbience>() == null) Game.Lasting.Add("MenuAmbience").Add<MenuAmbience>();
    }

    protected override void OnCreate() => Game.SceneLoaded += EndWithoutPage;

    protected override void OnStart()
    {
        if (!BattleSounds.IsMuted) Run(Begin());
    }

    protected override void OnLateUpdate() => sounds?.EndFrame(default, Clock.RealDelta);

    protected override void OnDestroy()
    {
        Game.SceneLoaded -= EndWithoutPage;
        UiFactory.Tapped -= Tick;
        air?.Stop();
    }

    private void EndWithoutPage(Scene scene)
    {
        if (Find.First<CampaignScreen>() == null) Owner.DestroyNow();
    }

    private void Tick() => sounds?.Play("hudTicks");

    private IEnumerator<Wait> Begin()
    {
        // Sounds are made on all cores, which the page's first frames need as well.
        if (BattleSounds.Clips is null) yield return Wait.RealSeconds(1);
        BattleSounds.Prepare();
        ClipSet? clips;
        while ((clips = BattleSounds.Clips) is null) yield return Wait.Frame;
        (air, sounds) = (new(AudioListener.Mixer, clips), new(AudioListener.Mixer, slot => clips[slot]));
        UiFactory.Tapped += Tick;
        for (var share = 0f; share < 1;)
        {
            yield return Wait.Frame;
            share = MathF.Min(share + Clock.RealDelta / FadeSeconds, 1);
            air.Follow(dark: 0, share * BattleSounds.AmbienceVolume);
        }
    }
}
