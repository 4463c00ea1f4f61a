import { createQueue } from "../../core/async/createQueue";

/**
 * Whatever travels between this device and the server takes its turn here, from reading the rows to the last write.
 * Side by side, an older state of a row could arrive after a newer one and stay.
 */
export const inTurn = createQueue();
