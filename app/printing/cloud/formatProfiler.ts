import type { PrintProfiler } from "../queue/PrintObject";
import { present, type Stage, timeBetween } from "../queue/times";

interface CloudTimes extends PrintProfiler {
  /** When the request reached this device. */
  readonly deviceSideSyncDownReceived?: number;
}

const STAGES = [
  "loadFonts",
  "optimize",
  "rasterize",
  "render",
  "translateData",
  "translateTemplate",
] as const;

const nameOf = (stage: string) => `inkvel${stage.charAt(0).toUpperCase()}${stage.slice(1)}`;

/**
 * How long each stage of a print took, for the device that has asked for it. Stages that did not happen are left out.
 */
export const formatProfiler = ({ deviceSideSyncDownReceived: received, ...times }: CloudTimes) => {
  const took = (from: Stage, to: Stage) => timeBetween(times, from, to);
  const stages = STAGES.map((stage) => [nameOf(stage), times.inkvelBreakdown?.[stage] || undefined]);
  const entries = {
    deviceSideSyncDownReceived: received || undefined,
    syncDownReceivedToInkvelPrep: received && times.start ? times.start - received : undefined,
    inkvelPrep: took("start", "inkvelStart"),
    inkvelTotal: took("inkvelStart", "inkvelEnd"),
    ...Object.fromEntries(stages),
    inPrintQueue: took("inkvelEnd", "statusCheckStart"),
    statusCheck: took("statusCheckStart", "statusCheckEnd"),
    chooseInterface: took("statusCheckEnd", "transferStart"),
    transferToPrinter: took("transferStart", "transferEnd"),
    deviceSideCleanUp: took("transferEnd", "end"),
  };
  return { interfaces: times.interfaces, ...present(entries) };
};
