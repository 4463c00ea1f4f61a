import { type SagaGenerator, select } from "typed-redux-saga";
import { AlertModal } from "../../components/AlertModal";
import { PromisePortal } from "../../components/portal/PromisePortal";
import { effectResult } from "../../core/async/effectResult";
import { deviceTypes } from "../../peripherals/deviceTypes/deviceTypes";
import { ErrorCode } from "../../peripherals/errors/ErrorCode";
import { selectIsKevraAdmin } from "../../state/auth/personAuth";
import type { RoutineRequest } from "../state/devices";

/** Lists the fields of an error, which JSON would leave out. */
const readable = (value: unknown): unknown => {
  if (value instanceof ErrorCode) return { code: value.code, vars: value.vars };
  return value instanceof Error ? String(value) : value;
};

const toText = (value: unknown): string =>
  JSON.stringify(value, (_name, entry: unknown) => readable(entry), 2) ?? String(value);

const describeFailure = (error: unknown): string => {
  const described = readable(error);
  return `Error:\n${typeof described === "string" ? described : toText(described)}`;
};

/** Runs a routine of a device, and shows its result. */
export function* runRoutine({ deviceId, deviceType, sagaName, args }: RoutineRequest): SagaGenerator<void> {
  const { err, res } = yield* effectResult(function* () {
    const routine = deviceTypes[deviceType]?.saga?.[sagaName];
    if (!routine) throw new Error(`${deviceType} has no ${sagaName}`);
    return yield* routine(deviceId, ...args);
  });
  if (!err && !res) return;
  // The routine may have taken long, and somebody else may be signed in by now.
  if (!(yield* select(selectIsKevraAdmin))) return;
  PromisePortal.showPortal(AlertModal, {
    title: `${sagaName} - Results`,
    text: err ? describeFailure(err) : toText(res),
  });
}
