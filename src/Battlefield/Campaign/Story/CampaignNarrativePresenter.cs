using Battlefield.Match;
using Battlefield.Strongholds;

namespace Battlefield.Campaign.Story;

/// <summary>The narrator of a battle, who reads its state five times a second of real time and changes nothing in it.</summary>
[OnlyOne]
public sealed class CampaignNarrativePresenter : Component
{
    private const double SampleSeconds = .2;

    private CampaignNarrativeDirector director = null!;
    private CampaignNarrativeObserver? observer;
    private double nextSample;

    /// <summary>
    /// Raised each time the battle's state was read, with the text to show now, the advice that can always be read, and whether the
    /// battle still goes on.
    /// </summary>
    public event Action<NarrativeCue?, NarrativeLine, bool>? Updated;

    /// <summary>The local player's commander. Scenes set it.</summary>
    public Commander Commander { get; set; } = null!;

    /// <summary>All camps of the battle. Scenes set them.</summary>
    public IReadOnlyList<EnemyCamp> Camps { get; set; } = [];

    /// <summary>
    /// The camp whose foes come by a road of their own, round the player's flank. The narrator warns of it. Scenes set it; null if there is none.
    /// </summary>
    public EnemyCamp? FlankCamp { get; set; }

    /// <summary>Id of the text on show; empty while there is none.</summary>
    public string CurrentCueId { get; private set; } = "";

    protected override void OnStart()
    {
        director = CampaignNarrativeCatalog.CreateSession(Owner.Scene.Name);
        observer = new(Commander, Camps, FlankCamp);
        observer.Resume();
    }

    protected override void OnEnable() => observer?.Resume();

    protected override void OnUpdate()
    {
        if (Clock.RealNow < nextSample) return;
        nextSample = Clock.RealNow + SampleSeconds;
        var seen = observer!.Read();
        var cue = director.Evaluate(seen, Clock.RealNow);
        var id = cue?.Id ?? "";
        if (id != CurrentCueId && id.Length > 0) Log.Info($"The narrator tells of {id}.", this);
        CurrentCueId = id;
        Updated?.Invoke(cue, director.ReferenceHelp, !seen.Ended);
    }

    protected override void OnDisable() => observer?.Suspend();
}
