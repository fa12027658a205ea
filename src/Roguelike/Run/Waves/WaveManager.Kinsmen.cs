namespace Roguelike.Run;

public sealed partial class WaveManager
{
    private const int MostKinsmen = RouteMap.MaxAllies;

    /// <summary>Number of kinsmen who stand in the scene from the start.</summary>
    private const int FirstKinsmen = 3;

    /// <summary>Metres around an arena's middle in which its offers stand.</summary>
    private const float OfferRadius = 60;

    /// <summary>Places of the fourth kinsman and those after him beside their leader, and the degrees at which they attack.</summary>
    private static readonly (Vector3 Offset, float Flank)[] KinsmanPlaces =
        [(new(-3.6f, 0, -.6f), -35), (new(3.6f, 0, -.6f), 35), (new(0, 0, -4.8f), 0)];

    public static int CountAllies()
    {
        var count = 0;
        foreach (var ally in SceneQuery.All<AllyFollower>())
            if (ally.Leader != null) count++;
        return count;
    }

    /// <summary>Adds or removes kinsmen until there are as many as the player takes along.</summary>
    public void MusterKinsmen(int total) => Run(Muster(Math.Min(total, MostKinsmen)));

    /// <summary>Adds a recruit who waits in a village. Returns null if the war-band is full or the village offers none.</summary>
    public AllyFollower? SpawnWaitingKinsman(Vector3 centre)
    {
        var stop = RouteStop.Nearest(centre, RouteOffer.Kinsman, OfferRadius);
        var allies = CountAllies();
        if (stop == null || allies >= MostKinsmen) return null;
        var recruit = SpawnOfflineAlly(stop.Transform.Position, stop.Transform.Rotation, $"Recruit_{allies + 1}");
        if (recruit == null) Log.Warning("[Roguelike] village: no kinsman prefab wired");
        else Log.Info(LogMarkers.VillageKinsman + " waits at the gate");
        return recruit;
    }

    public void EnlistKinsman(AllyFollower? recruit, PlayerController? leader)
    {
        if (recruit == null || leader == null) return;
        var allies = CountAllies();
        var (offset, flank) = PlaceOf(allies);
        recruit.Initialize(leader, offset, flank);
        NewsFeed.TellAll("A kinsman joins the war-band!", StopNewsSeconds);
        Log.Info($"{LogMarkers.VillageKinsman} joined the war-band ({allies + 1} allies)");
    }

    private static (Vector3 Offset, float Flank) PlaceOf(int allies) => KinsmanPlaces[Math.Clamp(allies - FirstKinsmen, 0, KinsmanPlaces.Length - 1)];

    private AllyFollower? SpawnOfflineAlly(Vector3 position, Quaternion facing, string name)
    {
        if (AllyTemplate is null) return null;
        var kinsman = AllyTemplate.Spawn(position, facing);
        kinsman.Name = name;
        RoguelikeNetworkManager.Share(kinsman, AllyTemplate);
        return kinsman.Get<AllyFollower>();
    }

    private IEnumerator<Wait> Muster(int total)
    {
        yield return Wait.Frame;
        int allies = CountAllies(), change = 0;
        foreach (var ally in SceneQuery.All<AllyFollower>())
        {
            if (allies <= total) break;
            if (ally.Leader == null) continue;
            ally.Owner.Destroy();
            allies--;
            change--;
        }
        for (; Hero != null && allies < total; allies++, change++)
        {
            var (offset, flank) = PlaceOf(allies);
            var ally = SpawnOfflineAlly(Hero.Transform.Position + offset, Hero.Transform.Rotation, $"Kinsman_{allies + 1}");
            if (ally == null)
            {
                Log.Warning("[Roguelike] meta war-band: no kinsman prefab wired");
                yield break;
            }
            ally.Initialize(Hero, offset, flank);
        }
        Log.Info($"[Roguelike] meta war-band mustered: {change:+0;-0;+0} ({allies} allies)");
        if (change < 0) yield return Wait.Frame;
        MetaProgress.PromoteVeteran();
    }
}
