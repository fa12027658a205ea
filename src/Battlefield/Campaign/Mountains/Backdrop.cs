namespace Battlefield.Campaign.Mountains;

/// <summary>A view of one village before the snow range, for screens without a map.</summary>
public static class Backdrop
{
    /// <param name="lowerLeft">Lower left corner of the part of the picture in which the village stands, from 0 to 1 across and up.</param>
    /// <param name="down">Degrees by which the camera looks down.</param>
    public static void Build(int village, VillageProgress standing, Vector2 lowerLeft, Vector2 upperRight, float down = 10, float yaw = 6)
    {
        var standings = new VillageProgress[CampaignVillage.All.Length];
        for (var i = 0; i < standings.Length; i++)
            standings[i] = i < village ? VillageProgress.Won : i == village ? standing : VillageProgress.Locked;
        var camera = Scenery.Build(standings, village);
        // Only the village's own walls cast shadows that are calculated in each frame, and they are small in the picture. Soft shadows
        // need a larger map, or those under eaves and at the feet of walls fade away.
        Light.Sun!.ShadowStrength = .85f;
        RenderSettings.Quality = RenderSettings.IsSoftware ? new(1, 1, 60, 1024, true) { SoftShadows = false } : new(1, 1, 60, 2048, true);
        camera.FieldOfView = Screen.IsPortrait ? 64 : 42;
        var offCentre = MathF.Atan((lowerLeft.Y + upperRight.Y - 1) * MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2)) * Angles.ToDegrees;
        camera.Transform.Rotation = Rotations.Euler(new Vector3(down + offCentre, yaw, 0));
        var foot = CampaignVillage.All[village].Ground;
        CameraFraming.Show(camera, [foot + new Vector3(0, FarVillage.TowerHeight, 0), foot + new Vector3(-5, 0, 0),
            foot + new Vector3(5, 0, 0)], lowerLeft, upperRight);
        NearVillage.Plant(CampaignLand.Whole.Trees, camera.Transform.Position);
    }
}
