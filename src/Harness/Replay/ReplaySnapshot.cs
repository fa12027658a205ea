using System.Numerics;

namespace Harness.Replay;

/// <summary>What somebody who plays from outside needs to know without reading pixels. Places are pixels from the lower left.</summary>
public sealed record ReplaySnapshot
{
    /// <summary>Errors of the game since its start, and the first of them.</summary>
    public int RuntimeErrorCount { get; set; }

    public string FirstRuntimeError { get; set; } = "";

    /// <summary>How soon the presses of recruiting buttons were answered that the command measured; first the last of them.</summary>
    public RecruitmentLatencyProbe.Result? RecruitmentTiming { get; set; }

    public RecruitmentLatencyProbe.Result[] RecruitmentTimings { get; set; } = [];

    /// <summary>What it cost to show ranges on the ground, if the command measured that.</summary>
    public RangeProjectionProbe.Result? RangeProjection { get; set; }

    /// <summary>A match between villages, if there is one.</summary>
    public PvPFourSlotGameplayProbe.State? FourSlot { get; set; }

    /// <summary>Pieces of ground that change those who walk there, and what they do to whom.</summary>
    public ModifierRegionGameplayProbe.RegionView[] ModifierRegions { get; set; } = [];

    public ModifierRegionGameplayProbe.UnitView[] ModifierEnemies { get; set; } = [];

    public ModifierRegionGameplayProbe.UnitView[] ModifierWarriors { get; set; } = [];

    public CampaignGameplayProbe.State Campaign { get; set; } = new();

    public NightPressureGameplayProbe.MatchView? DayNight { get; set; }

    public LocalLightingProbe.View LocalLighting { get; set; } = new();

    /// <summary>What the narrator speaks of.</summary>
    public string NarrativeCue { get; set; } = "";

    /// <summary>His page, if it can be read now, and how far it is scrolled: 1 is its top.</summary>
    public ReplayItem NarrativeCard { get; set; } = new();

    public float NarrativeScroll { get; set; }

    public string Scene { get; set; } = "";

    /// <summary>Why the command failed, if it did.</summary>
    public string Error { get; set; } = "";

    /// <summary>Whom the player has selected.</summary>
    public string Selected { get; set; } = "";

    /// <summary>All that lies under the scripted mouse, the topmost first.</summary>
    public string Raycast { get; set; } = "";

    public int Width { get; set; }

    public int Height { get; set; }

    public int Warriors { get; set; }

    public int Enemies { get; set; }

    public int CaptureWidth { get; set; }

    public int CaptureHeight { get; set; }

    public int WorldRenderWidth { get; set; }

    public int WorldRenderHeight { get; set; }

    /// <summary>The lower share of the screen in which the world isn't drawn, because something hides it.</summary>
    public float WorldBottomCrop { get; set; }

    public VillagePresentationProbe.VillageView[] Villages { get; set; } = [];

    public VillagePresentationProbe.UnitView[] Units { get; set; } = [];

    public MapRewardGameplayProbe.CampView[] Camps { get; set; } = [];

    public MapRewardGameplayProbe.LootView[] Loot { get; set; } = [];

    public double Time { get; set; }

    public float TimeScale { get; set; }

    /// <summary>Whether somebody else's machine decides what happens here.</summary>
    public bool NetworkConnected { get; set; }

    /// <summary>How this player stands to a match of several machines, and where its host is.</summary>
    public string NetworkSession { get; set; } = "";

    public string NetworkAddress { get; set; } = "";

    public string LocalVillage { get; set; } = "";

    /// <summary>The side for which it fights.</summary>
    public string LocalTeam { get; set; } = "";

    /// <summary>The number by which all machines know the player's place; 0 where he plays alone.</summary>
    public uint LocalPlayerNetId { get; set; }

    /// <summary>How many things the machines of a match share.</summary>
    public int NetworkObjects { get; set; }

    public Vector3 CameraRigPosition { get; set; }

    public Vector3 CameraPosition { get; set; }

    public float LocalVillageHealth { get; set; }

    public List<ReplayItem> Buttons { get; } = [];

    public List<ReplayItem> Towers { get; } = [];

    public List<ReplayStronghold> Strongholds { get; } = [];

    /// <summary>Rings on the ground that show how far something reaches, by their middles and their width.</summary>
    public List<ReplayItem> Lines { get; } = [];

    public List<string> Texts { get; } = [];

    public List<ReplayTextMetric> TextMetrics { get; } = [];

    public List<ReplayItem> UiRegions { get; } = [];
}
