import { attempt } from "../core/async/attempt";
import { cookies } from "../platform/cookies";

/** Signs the person out of web pages that were opened here. Never fails, since nobody could do anything about it. */
export const clearCookies = (): Promise<boolean> => attempt("CLEAR_COOKIES_ERROR", () => cookies.clear());
