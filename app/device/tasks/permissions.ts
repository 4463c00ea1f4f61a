import { createAction } from "@reduxjs/toolkit";
import { call, fork, join, put, type SagaGenerator, take, takeEvery } from "typed-redux-saga";
import { onError } from "../../core/logging";
import { device } from "../../platform/device";
import { type PermissionAnswer, permissions } from "../../platform/permissions";
import { waitForInitialSync } from "../../state/syncInfo";

const PERMISSION_TYPES = {
  BLUETOOTH_CONNECT: "BLUETOOTH_CONNECT",
  BLUETOOTH_SCAN: "BLUETOOTH_SCAN",
  LOCATION: "LOCATION",
  CAMERA: "CAMERA",
  MICROPHONE: "MICROPHONE",
  WRITE_EXTERNAL_STORAGE: "WRITE_EXTERNAL_STORAGE",
} as const;
type PermissionType = keyof typeof PERMISSION_TYPES;

const NO_BLUETOOTH_PERMISSION = "IOS DOES NOT REQUIRE PERMISSION FOR CONNECTING OVER BLUETOOTH";

/** The names of permissions on each platform. */
const PERMISSION_STRINGS: Readonly<Record<"android" | "ios", Readonly<Record<PermissionType, string>>>> = {
  android: {
    BLUETOOTH_CONNECT: "android.permission.BLUETOOTH_CONNECT",
    BLUETOOTH_SCAN: "android.permission.BLUETOOTH_SCAN",
    LOCATION: "android.permission.ACCESS_FINE_LOCATION",
    CAMERA: "android.permission.CAMERA",
    MICROPHONE: "android.permission.RECORD_AUDIO",
    WRITE_EXTERNAL_STORAGE: "android.permission.WRITE_EXTERNAL_STORAGE",
  },
  ios: {
    BLUETOOTH_CONNECT: NO_BLUETOOTH_PERMISSION,
    BLUETOOTH_SCAN: NO_BLUETOOTH_PERMISSION,
    LOCATION: "ios.permission.LOCATION_WHEN_IN_USE",
    CAMERA: "ios.permission.CAMERA",
    MICROPHONE: "ios.permission.MICROPHONE",
    WRITE_EXTERNAL_STORAGE: "IOS DOES NOT REQUIRE PERMISSION FOR WRITING TO EXTERNAL STORAGE",
  },
};

const getPlatformPermissionConstant = (type: PermissionType): string =>
  PERMISSION_STRINGS[device.info.platform === "android" ? "android" : "ios"][type];

export const requestPermissionAndroid = createAction("REQUEST_PERMISSION", (type: PermissionType) => ({
  payload: { type },
}));

const permissionResult = createAction(
  "PERMISSION_RESULT",
  (type: PermissionType, answer: PermissionAnswer) => ({ payload: { type, payload: answer } }),
);

/** The first number of a version, such as 12 for "12.0.1". 1 if there is none. */
export const getSystemMajorVersion = (version: string = device.info.systemVersion): number =>
  Number(version.split(".", 1)[0]) || 1;

/** Permissions for which the screens with camera or microphone ask themselves. */
const ASKED_BY_SCREENS: readonly PermissionType[] = ["CAMERA", "MICROPHONE"];

const isGivenWithoutAsking = (type: PermissionType): boolean => {
  if (device.info.platform !== "android") return true;
  // Android knows those for Bluetooth since version 12. Since 13 files need none, and nobody can give it.
  if (type.startsWith("BLUETOOTH")) return getSystemMajorVersion() < 12;
  return type === "WRITE_EXTERNAL_STORAGE" && getSystemMajorVersion() >= 13;
};

const ask = async (type: PermissionType): Promise<PermissionAnswer> => {
  const name = getPlatformPermissionConstant(type);
  return (await permissions.check(name)) ? "granted" : permissions.request(name);
};

function* requestPermissionSaga({
  payload: { type },
}: ReturnType<typeof requestPermissionAndroid>): SagaGenerator<void> {
  if (isGivenWithoutAsking(type)) {
    yield* put(permissionResult(type, "granted"));
    return;
  }
  if (ASKED_BY_SCREENS.includes(type)) return;
  try {
    yield* put(permissionResult(type, yield* call(ask, type)));
  } catch (error) {
    // Counts as denied, so that nobody waits for ever.
    onError("PERMISSION_NOT_ASKED", error, { type });
    yield* put(permissionResult(type, "denied"));
  }
}

/** Asks for the permission to write files, once in a run, after the location's data are there. */
export function* requestWriteExternalStorageSaga(): SagaGenerator<void> {
  yield* waitForInitialSync();
  yield* call(requestPermissionSaga, requestPermissionAndroid("WRITE_EXTERNAL_STORAGE"));
}

export function* permissionsSaga(): SagaGenerator<void> {
  yield* takeEvery(requestPermissionAndroid, requestPermissionSaga);
}

type PermissionResult = ReturnType<typeof permissionResult>;

function* waitForAnyResult(types: readonly PermissionType[]): SagaGenerator<PermissionResult> {
  for (;;) {
    const result = yield* take(permissionResult);
    if (types.includes(result.payload.type)) return result;
  }
}

const waitForPermissionResult = (type: PermissionType): SagaGenerator<PermissionResult> =>
  waitForAnyResult([type]);

export function* requestPermission(type: PermissionType): SagaGenerator<boolean> {
  // Listens first, since the answer can come while the action is dispatched.
  const result = yield* fork(waitForPermissionResult, type);
  yield* put(requestPermissionAndroid(type));
  const { payload } = yield* join(result);
  return payload.payload === "granted";
}

/** Asks for one permission after the other, and waits until all are granted, also later or by another request. */
export function* blockUntilPermissionsGranted(types: readonly PermissionType[]): SagaGenerator<void> {
  const missing = new Set(types);
  for (const type of types) if (yield* requestPermission(type)) missing.delete(type);
  while (missing.size > 0) {
    const { payload } = yield* waitForAnyResult([...missing]);
    if (payload.payload === "granted") missing.delete(payload.type);
  }
}

/** Permissions needed to look for printers, probes and scales. */
export const REQUIRED_PERMISSIONS: readonly PermissionType[] = [
  "LOCATION",
  "BLUETOOTH_CONNECT",
  "BLUETOOTH_SCAN",
];
