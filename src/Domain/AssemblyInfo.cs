using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("Domain.Tests")]
[assembly: InternalsVisibleTo("Battlefield.Tests")]
