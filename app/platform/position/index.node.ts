import { createListeners } from "../listeners";
import type { DevicePosition, Position, PositionPermission } from "./types";

export type * from "./types";

const positions = createListeners<DevicePosition>();
const permissions = createListeners<PositionPermission>();
let permission: PositionPermission = "unasked";

export const position: Position = {
  watch: positions.add,
  subscribePermission(listener) {
    queueMicrotask(() => listener(permission));
    return permissions.add(listener);
  },
};

export const testPosition = {
  move: positions.tell,
  permit(answer: PositionPermission): void {
    permission = answer;
    permissions.tell(answer);
  },
};
