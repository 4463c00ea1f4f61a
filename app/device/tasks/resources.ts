import { call, put, type SagaGenerator, takeLeading } from "typed-redux-saga";
import { onError } from "../../core/logging";
import { nowInSeconds } from "../../core/time";
import { device } from "../../platform/device";
import {
  type MemorySample,
  type StorageInfo,
  requestRefreshMemoryUsage,
  updateMemoryUsage,
  updateStorageInfo,
} from "../../state/system";
import { byte } from "../byteUnits";

const toMegabytes = (bytes: number): number => byte(bytes).toMegabytes().value;

/** Null when the platform doesn't tell. */
const checkMemoryUsage = async (): Promise<MemorySample | null> => {
  const { maxMemory: max, usedMemory: used, totalMemory: total } = await device.resources();
  if (used === null || total === null) return null;
  return {
    max,
    used: toMegabytes(used),
    total: toMegabytes(total),
    available: toMegabytes(total - used),
    timestamp: nowInSeconds(),
  };
};

/** Null when the platform doesn't tell. */
const checkAvailableDiskSpace = async (): Promise<StorageInfo | null> => {
  const { freeStorage: available, totalStorage: total } = await device.resources();
  return available === null || total === null ? null : { available, total };
};

/** Measures the use of memory. After a failure the last figures stay. */
export function* refreshMemoryUsage(): SagaGenerator<void> {
  try {
    const sample = yield* call(checkMemoryUsage);
    if (sample) yield* put(updateMemoryUsage(sample));
  } catch (error) {
    onError("MEMORY_NOT_MEASURED", error);
  }
}

export function* refreshStorageInfo(): SagaGenerator<void> {
  try {
    const figures = yield* call(checkAvailableDiskSpace);
    if (figures) yield* put(updateStorageInfo(figures));
  } catch (error) {
    onError("STORAGE_NOT_MEASURED", error);
  }
}

/** Measures memory and storage at the start and on request. */
export function* resourcesRoot(): SagaGenerator<void> {
  yield* takeLeading(requestRefreshMemoryUsage, refreshMemoryUsage);
  yield* refreshStorageInfo();
}
