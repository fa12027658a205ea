using Battlefield.Match;
using Battlefield.Strongholds;

namespace Battlefield.Campaign.Story;

/// <summary>The narrator of a battle. He looks at it five times a second of real time, speaks, and changes nothing in it.</summary>
[OnlyOne]
public sealed class CampaignNarrativePresenter : Component
{
    private const double SampleSeconds = .2;

    private CampaignNarrativeDirector director = null!;
    private CampaignNarrativeObserver? observer;
    private double nextSample;

    /// <summary>Told after every look, with what is to be read now, what can always be read, and whether there is anything at all.</summary>
    public event Action<NarrativeCue?, NarrativeLine, bool>? Looked;

    /// <summary>The player's hand; scenes set it.</summary>
    public Commander Controller { get; set; } = null!;

    /// <summary>Every camp of the battle; scenes set it.</summary>
    public IReadOnlyList<EnemyCamp> Camps { get; set; } = [];

    /// <summary>The camp whose waking he tells of; scenes set it.</summary>
    public EnemyCamp? FlankCamp { get; set; }

    /// <summary>Empty while he is silent.</summary>
    public string CurrentCueId { get; private set; } = "";

    protected override void OnStart()
    {
        director = CampaignNarrativeCatalog.CreateSession(Owner.Scene.Name);
        observer = new(Controller, Camps, FlankCamp);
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
        Looked?.Invoke(cue, director.ReferenceHelp, !seen.Ended);
    }

    protected override void OnDisable() => observer?.Suspend();
}
