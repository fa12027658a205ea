namespace Roguelike.Maps;

/// <summary>Which arena stands, and where: all that another machine needs to build the same one in the same place.</summary>
public readonly record struct StandingArena(int Seed, int Wave, RouteAddress Node, RouteNode Kind, Vector3 Centre, float Yaw);
