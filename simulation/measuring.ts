import { call, put, takeEvery } from "typed-redux-saga";
import { probeManagerModules } from "../app/bluetooth/modules";
import {
  setNextItem,
  startProbeManager,
  stopProbeManager,
  updateCurrentItem,
} from "../app/bluetooth/state/probeActions";
import { pause } from "../app/core/async/pause";
import { toGlobalId } from "../app/core/globalId";
import { probeRecorderModule } from "../app/items/probe/recorder";
import { listsReducer, selectItemUuid, updateItemUuid, updateRecordedItemId } from "../app/items/state/lists";
import type { openDevice } from "../app/testing/device.node";
import { layNear } from "../app/testing/nearby.node";

const MODULES = [
  { id: "lists-module", reducerMap: { lists: listsReducer } },
  ...probeManagerModules,
  probeRecorderModule,
];
/** Milliseconds that the screen takes to show the next item. */
const TIME_TO_DRAW = 50;

/** Plays the part of the screen on which people measure one item after the other. */
export const startMeasuring = (
  device: Awaited<ReturnType<typeof openDevice>>,
  itemIds: readonly string[],
) => {
  const items = itemIds.map((id) => ({
    id: toGlobalId("ItemResult", id),
    itemTemplate: { unit: "FAHRENHEIT", autoRecordFoodSafety: true },
  }));
  const at = (globalId: string | null) => items.findIndex(({ id }) => id === globalId);
  const recorded: number[] = [];
  const unload = device.addModules(MODULES);
  const screen = device.start(function* () {
    yield* takeEvery(updateRecordedItemId, ({ payload }) => {
      if (payload) recorded.push(at(payload));
    });
    yield* takeEvery(updateItemUuid, function* ({ payload }) {
      yield* call(pause, TIME_TO_DRAW);
      yield* put(updateCurrentItem(items[at(payload)]));
      yield* put(setNextItem(items[at(payload) + 1]));
    });
    yield* put(updateItemUuid(items[0]?.id ?? null));
    yield* put(startProbeManager());
  });
  return {
    layNear,
    /** Gives the index of the item that people should measure now, or -1 after the last one. */
    getCurrent: () => at(selectItemUuid(device.state)),
    /** Stops measuring. Gives the indexes of the recorded items, in the order in which they were recorded. */
    end(): readonly number[] {
      device.dispatch(stopProbeManager());
      screen.cancel();
      unload();
      return recorded;
    },
  };
};
