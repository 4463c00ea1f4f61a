import { attempt } from "../core/async/attempt";
import { cookies } from "../platform/cookies";

/** What web pages know of whoever leaves. Never fails: nobody can do anything about it. */
export const clearCookies = (): Promise<boolean> => attempt("CLEAR_COOKIES_ERROR", () => cookies.clear());
