global using System.Numerics;
global using Dravo.Client;
global using Dravo.Engine;
global using Dravo.Engine.Ui;
global using Dravo.Rules;
global using Dravo.Tests.Support;
global using Xunit;
