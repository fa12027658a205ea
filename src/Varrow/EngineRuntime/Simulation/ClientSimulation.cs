namespace Varrow.EngineRuntime;

/// <summary>Keeps a client from simulating what only the host may decide.</summary>
public static class ClientSimulation
{
    public static void DisableSimulationBehaviours(SceneObject? root)
    {
        if (root == null) return;
        foreach (var behaviour in root.GetAllInChildren<ISimulationBehaviour>(includeInactive: true))
            ((Component)behaviour).Enabled = false;
    }
}
