import { createQueue } from "../createQueue";

/**
 * Every request for a permission on Android goes through here, whichever library makes it. The system shows one at a time, and
 * another that comes meanwhile counts as refused for ever, though nobody has seen it.
 */
export const askInTurn = createQueue();
