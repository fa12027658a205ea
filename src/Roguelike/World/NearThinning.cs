namespace Roguelike.World;

/// <summary>Thins a fighter out while the camera is near, since in a gorge it passes through those who follow the hero.</summary>
public sealed class NearThinning : BodyThinning
{
    /// <summary>Metres from the camera within which the body thins out.</summary>
    private const float Near = 3.3f;

    /// <summary>Metres over which a body thins out as the camera comes near, and over which the rest of it then disappears.</summary>
    private const float NearRim = .5f, LastRim = .8f;

    /// <summary>Metres from a fighter's feet to the top of his head.</summary>
    private const float BodyHeight = 1.8f;

    /// <summary>Returns the share of the upright body that disappears: all of it right before the camera.</summary>
    protected override float FindShare()
    {
        var camera = Camera.Main;
        if (camera == null) return 0;
        var offset = camera.Transform.Position - Transform.Position;
        offset.Y -= Math.Clamp(offset.Y, 0, BodyHeight);
        var within = Near - offset.Length();
        return float.Lerp(MaxThinning * Math.Clamp(within / NearRim, 0, 1), 1, Math.Clamp((within - NearRim) / LastRim, 0, 1));
    }
}
