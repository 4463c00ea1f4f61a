import { back } from "../back";
import type { OnCloseRequest } from "./types";

export type * from "./types";

export const onCloseRequest: OnCloseRequest = back.intercept;
