import { call, type SagaGenerator, select } from "typed-redux-saga";
import { getContextInfo } from "../../core/context";
import { FlowMetrics, logGeneral, serialiseError } from "../../core/logging";
import { updates } from "../../platform/updates";
import { selectShouldUseCodePush } from "../../state/settings/selectors";
import { mayRestart } from "../mayRestart";

const OTA_FLOW_TAG = "codePushTag";

/** When a downloaded version is started. */
export const InstallMode = { IMMEDIATE: "IMMEDIATE", ON_NEXT_RESTART: "ON_NEXT_RESTART" } as const;

/** Runs a step and logs how it went. Gives undefined when it has failed. */
const take = async <Result>(name: string, step: () => Promise<Result>): Promise<Result | undefined> => {
  FlowMetrics.mark(OTA_FLOW_TAG, `${name} started`);
  try {
    const result = await step();
    FlowMetrics.mark(OTA_FLOW_TAG, `${name} finished`);
    return result;
  } catch (error) {
    FlowMetrics.mark(OTA_FLOW_TAG, `${name} failed`, { "%error": JSON.stringify(serialiseError(error)) });
    return undefined;
  }
};

/** Downloads a newer version, if there is one. Gives whether it is on the device now. */
const bringNewest = async (): Promise<boolean> => {
  if (!(await take("checkForUpdate", () => updates.check()))) return false;
  const download = async () => {
    await updates.download();
    return true;
  };
  return (await take("download", download)) ?? false;
};

const isFree = (): boolean => getContextInfo().personId === null && mayRestart();

/**
 * Looks for a newer version and downloads it. While somebody is signed in, even an immediate one waits for the next
 * start, since it would interrupt what they are writing. What others have left unsaved delays it.
 */
export function* overTheAirCheck(caller: string, installMode: keyof typeof InstallMode): SagaGenerator<void> {
  if (!(yield* select(selectShouldUseCodePush))) return;
  FlowMetrics.begin(OTA_FLOW_TAG, () => true, logGeneral, { data: { caller } });
  const isReady = yield* call(bringNewest);
  if (isReady && installMode === InstallMode.IMMEDIATE && isFree())
    yield* call(take, "install", () => updates.finishUpdate(isFree));
  FlowMetrics.end(OTA_FLOW_TAG);
}
