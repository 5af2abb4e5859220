/*
 * Runs the tuning, the skill diary or the figures, as the first argument says.
 */
using Dravo.Bench;
using Dravo.Bench.Balance;
using Dravo.Bench.Battle;
using Dravo.Engine.Net;

OutsideProxy.Begin();
if (args is ["tune", .. var groups]) await Tuning.Run(groups);
else if (args is ["skills", .. var names]) SkillDiary.Write(names);
else await Figures.Run(args);
// Figures.Run tells of failures only through this property, so it is passed on here.
return Environment.ExitCode;
