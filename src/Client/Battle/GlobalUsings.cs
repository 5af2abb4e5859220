global using System.Collections;
global using System.Globalization;
global using System.Numerics;
global using Dravo.Engine;
global using Dravo.Rules;
