namespace Battlefield.Campaign.Story;

/// <summary>What the narrator can speak of. The first two belong to a chapter, all others to every village.</summary>
public enum NarrativeBeat
{
    Arrival = 0,
    MapTactic = 1,
    VillageDanger = 2,
    VillageHit = 3,
    FlankMobilizing = 4,
    FlankActive = 5,
    FlankSecured = 6,
    FlankNear = 7,
    FlankDormant = 8,
    Boss = 9,
    TowerLost = 10,
    FirstRaid = 11,
    BreathingRoom = 12,
    CampCaptured = 13,
    TowerUpgraded = 14,
    ArchersPosted = 15,
    TowerBuilt = 16,
    TroopsOnRoad = 17,
    RaiseTower = 18,
    SelectTower = 19,
    Garrison = 20,
    Upgrade = 21,
}
