namespace Varrow.EngineRuntime;

/// <summary>Marks what decides outcomes: it runs only where the simulation has the last word.</summary>
public interface ISimulationBehaviour;
