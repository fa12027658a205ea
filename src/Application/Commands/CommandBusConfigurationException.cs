namespace Application.Commands;

/// <summary>A command bus or its policies are put together wrongly.</summary>
public sealed class CommandBusConfigurationException(string message) : InvalidOperationException(message);
