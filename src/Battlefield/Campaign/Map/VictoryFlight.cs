using Battlefield.Audio;
using Battlefield.Campaign.Mountains;
using Engine.Audio;
using Engine.Input;

namespace Battlefield.Campaign;

/// <summary>
/// The flight over the campaign map after the victory in the last village. The villages' flags rise one after another, each to the sound of a
/// horn, until the camera draws back to its usual place. Any press ends the flight at once.
/// </summary>
public sealed class VictoryFlight
{
    /// <summary>
    /// Seconds from one village to the next, seconds that the camera moves, which are a little more so that its moves flow into one another, and
    /// seconds of its last move back.
    /// </summary>
    private const float Pace = 2.5f, MoveSeconds = 2.8f, ReturnSeconds = 4.4f;

    /// <summary>Seconds until the first flag rises, seconds that it takes, and seconds until the camera leaves the first village.</summary>
    private const float FirstFlag = .4f, RiseSeconds = 1, Departure = 1.3f;

    /// <summary>Part of the picture in which each village appears, from 0 to 1 across and up.</summary>
    private static readonly Vector2 LowerLeft = new(.25f, .14f), UpperRight = new(.75f, .68f);

    private readonly Camera camera;
    private readonly Flag[] flags = Find.All<Flag>();
    private readonly CanvasRoot[] pages = Find.All<CanvasRoot>();
    private readonly FieldSounds? sounds;

    /// <summary>The camera's positions: before each village, and at last its usual one.</summary>
    private readonly Vector3[] stops;
    private float seconds;
    private int hoisted;

    /// <summary>Begins the flight, and hides the interface until it ends.</summary>
    /// <param name="camera">The map's camera in its usual place.</param>
    public VictoryFlight(Camera camera)
    {
        this.camera = camera;
        var rest = camera.Transform.Position;
        stops = [.. CampaignVillage.All.Select(PositionBefore), rest];
        if (!BattleSounds.IsMuted && BattleSounds.Clips is { } clips) sounds = new(AudioListener.Mixer, slot => clips[slot]);
        foreach (var page in pages) page.Owner.SetActive(false);
        Show();
    }

    /// <summary>Whether the last battle was the victory in the last village, and the player hasn't seen the flight since.</summary>
    public static bool IsDue { get; set; }

    /// <summary>Shows the next frame. Returns whether the flight goes on.</summary>
    public bool Advance()
    {
        // Building the map takes a while, which must not count.
        seconds += MathF.Min(Clock.RealDelta, .1f);
        // A second click on the button that led here doesn't end the flight before it has begun.
        var isOver = seconds >= Departure + Pace * (stops.Length - 2) + ReturnSeconds || seconds > FirstFlag && IsPressed();
        if (isOver) seconds = float.PositiveInfinity;
        else PlayHorns();
        Show();
        if (isOver) End();
        return !isOver;
    }

    private static bool IsPressed()
    {
        foreach (var pointer in Input.Pointers)
            if (pointer.Pressed) return true;
        return Input.AnyDown;
    }

    private Vector3 PositionBefore(CampaignVillage village)
    {
        CameraFraming.Show(camera, Scenery.LandmarksOf(village), LowerLeft, UpperRight);
        return camera.Transform.Position;
    }

    private void Show()
    {
        var position = stops[0];
        for (var i = 1; i < stops.Length; i++)
        {
            var moveSeconds = i < stops.Length - 1 ? MoveSeconds : ReturnSeconds;
            position += (stops[i] - stops[i - 1]) * Smooth.Ease((seconds - Departure - Pace * (i - 1)) / moveSeconds);
        }
        camera.Transform.Position = position;
        for (var i = 0; i < flags.Length; i++) flags[i].Hoist((seconds - FirstFlag - Pace * i) / RiseSeconds);
    }

    private void PlayHorns()
    {
        if (sounds is null) return;
        // In the last village the people cheer as well.
        if (hoisted < flags.Length && seconds > FirstFlag + Pace * hoisted)
            sounds.Play(++hoisted < flags.Length ? "hornSounds" : "campTaken");
        sounds.EndFrame(new(camera.Transform.Position, camera.Transform.Position), Clock.RealDelta);
    }

    private void End()
    {
        IsDue = false;
        foreach (var page in pages)
        {
            page.Owner.SetActive(true);
            _ = EntranceAnimation.On(page.Box, rise: 0);
        }
    }
}
