namespace Roguelike.Foes;

/// <summary>Puts a body that fell or strayed out of the arena back at its centre.</summary>
[Order(100)]
public sealed class OutOfBoundsGuard : Component
{
    private ArenaMapDirector? director;

    /// <summary>Metres above the arena's centre below which a body counts as fallen.</summary>
    public float LowestY { get; set; } = -8;

    public float MaxRadius { get; set; } = 60;

    protected override void OnLateUpdate()
    {
        if (RoguelikeNetworkManager.IsRemoteClient) return;
        if (director == null) director = Find.First<ArenaMapDirector>();
        var centre = director != null ? director.ArenaFrame.Position : default;
        var at = Transform.Position;
        if (at.Y > centre.Y + LowestY && Ground.Distance(at, centre) <= MaxRadius) return;
        ArenaMapDirector.MoveBody(this, centre + new Vector3(0, .5f, 0), Transform.Rotation);
        Log.Warning($"[Roguelike] {Name} left the arena at {at.Format()}: put back at its centre");
    }
}
