using System.Numerics;

namespace Harness.Replay;

/// <summary>
/// State of the game for another program that plays it, so that it needn't read pixels. Places are pixels from the lower left.
/// </summary>
public sealed record ReplaySnapshot
{
    /// <summary>Number of errors that the game has logged since its start. <see cref="FirstRuntimeError"/> is the first of them.</summary>
    public int RuntimeErrorCount { get; set; }

    public string FirstRuntimeError { get; set; } = "";

    /// <summary>State of a match between villages, if there is one.</summary>
    public PvPFourSlotGameplayProbe.State? FourSlot { get; set; }

    /// <summary>
    /// Regions of ground that change those who walk there. <see cref="ModifierEnemies"/> and <see cref="ModifierWarriors"/> say how
    /// fast foes and warriors move.
    /// </summary>
    public ModifierRegionGameplayProbe.RegionView[] ModifierRegions { get; set; } = [];

    public ModifierRegionGameplayProbe.UnitView[] ModifierEnemies { get; set; } = [];

    public ModifierRegionGameplayProbe.UnitView[] ModifierWarriors { get; set; } = [];

    public CampaignGameplayProbe.State Campaign { get; set; } = new();

    /// <summary>
    /// How soon the last recruiting button that the command pressed had its effect. <see cref="RecruitmentTimings"/> has all of them.
    /// </summary>
    public RecruitmentLatencyProbe.Result? RecruitmentTiming { get; set; }

    /// <summary>Cost of showing ranges on the ground, if the command measured that.</summary>
    public RangeProjectionProbe.Result? RangeProjection { get; set; }

    public RecruitmentLatencyProbe.Result[] RecruitmentTimings { get; set; } = [];

    public NightPressureGameplayProbe.MatchView? DayNight { get; set; }

    public LocalLightingProbe.View LocalLighting { get; set; } = new();

    /// <summary>Name of what the narrator speaks about.</summary>
    public string NarrativeCue { get; set; } = "";

    /// <summary>Opacity of the narrator's page; 0 if it can't be read now.</summary>
    public float NarrativeAlpha { get; set; }

    public float NarrativeFontPixels { get; set; }

    public bool NarrativeTextOverflow { get; set; }

    public bool NarrativeExpanded { get; set; }

    /// <summary>How far the narrator's page is scrolled, from 0 at its end to 1 at its top.</summary>
    public float NarrativeScroll { get; set; }

    /// <summary>The narrator's page.</summary>
    public ReplayItem NarrativeCard { get; set; } = new();

    /// <summary>Parts of the interface that the narrator's page must keep clear of.</summary>
    public List<ReplayItem> NarrativeHudRegions { get; } = [];

    public string Scene { get; set; } = "";

    /// <summary>Reason why the command failed, or empty.</summary>
    public string Error { get; set; } = "";

    /// <summary>Name of what the player has selected.</summary>
    public string Selected { get; set; } = "";

    /// <summary>Paths of all that lies under the scripted mouse, the topmost first.</summary>
    public string Raycast { get; set; } = "";

    public int Width { get; set; }

    public int Height { get; set; }

    public int Warriors { get; set; }

    public int Enemies { get; set; }

    public int CaptureWidth { get; set; }

    public int CaptureHeight { get; set; }

    public int WorldRenderWidth { get; set; }

    public int WorldRenderHeight { get; set; }

    /// <summary>Stays 0, since no panel of the interface hides the world so much that it needn't be drawn behind it.</summary>
    public int WorldCoveredPanels { get; set; }

    /// <summary>Share of the screen, from below, in which the world isn't drawn because something hides it.</summary>
    public float WorldBottomCrop { get; set; }

    public VillagePresentationProbe.VillageView[] Villages { get; set; } = [];

    public VillagePresentationProbe.UnitView[] Units { get; set; } = [];

    public MapRewardGameplayProbe.CampView[] Camps { get; set; } = [];

    public MapRewardGameplayProbe.LootView[] Loot { get; set; } = [];

    public double Time { get; set; }

    public float TimeScale { get; set; }

    /// <summary>Whether this machine is in a match or a shared run, as a host or as a guest.</summary>
    public bool NetworkConnected { get; set; }

    /// <summary>State of this player's connection to a match of several machines. <see cref="NetworkAddress"/> is that of the host.</summary>
    public string NetworkSession { get; set; } = "";

    public string NetworkAddress { get; set; } = "";

    public string LocalVillage { get; set; } = "";

    /// <summary>The side for which the player's village fights.</summary>
    public string LocalTeam { get; set; } = "";

    /// <summary>Network id of the player's place, or 0 where he plays alone.</summary>
    public uint LocalPlayerNetId { get; set; }

    public Vector3 CameraRigPosition { get; set; }

    public Vector3 CameraPosition { get; set; }

    public float LocalVillageHealth { get; set; }

    public List<ReplayItem> Buttons { get; } = [];

    public List<ReplayItem> Towers { get; } = [];

    /// <summary>Marks over towers that have reached a new level.</summary>
    public List<ReplayItem> Promotions { get; } = [];

    public List<GarrisonMetric> Garrisons { get; } = [];

    public List<HealthBarMetric> StrongholdHealthBars { get; } = [];

    public List<FoundationMetric> FoundationRings { get; } = [];

    /// <summary>Rings on the ground that show ranges, with their middles and widths.</summary>
    public List<ReplayItem> Lines { get; } = [];

    public List<string> Texts { get; } = [];

    public List<ReplayTextMetric> TextMetrics { get; } = [];

    public List<ReplayItem> UiRegions { get; } = [];
}
