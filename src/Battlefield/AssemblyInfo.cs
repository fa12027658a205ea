using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("Battlefield.Tests")]
[assembly: InternalsVisibleTo("Harness")]
[assembly: InternalsVisibleTo("bench")]
