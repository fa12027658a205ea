namespace Application.Queries;

/// <summary>A query bus is put together wrongly.</summary>
public sealed class QueryBusConfigurationException(string message) : InvalidOperationException(message);
