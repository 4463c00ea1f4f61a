import { createListeners } from "../platform/listeners";
import type { Named } from "./text/names";

export const APP_STATE_FG = "fg";
const APP_STATE_BG = "bg";

/** For which device, place and person this process works, for code that runs outside the store. */
interface ContextInfo {
  appState: typeof APP_STATE_FG | typeof APP_STATE_BG;
  authKeyId: string | null;
  brand: string | null;
  companyId: string | null;
  deviceId: string | null;
  locationId: string | null;
  personId: string | null;
  graphQLToken: string | null;
  invoiceItemTypeCategoryId: string | null;
  invoiceItemTypeCategoryName: string | null;
  companyName: string | null;
  deviceName: string | null;
  locationName: string | null;
  person: Named | null;
}

const context: ContextInfo = {
  appState: APP_STATE_FG,
  authKeyId: null,
  brand: null,
  companyId: null,
  deviceId: null,
  locationId: null,
  personId: null,
  graphQLToken: null,
  invoiceItemTypeCategoryId: null,
  invoiceItemTypeCategoryName: null,
  companyName: null,
  deviceName: null,
  locationName: null,
  person: null,
};

const changes = createListeners<Readonly<ContextInfo>>();

/** The context itself, not a copy: who keeps it sees later changes. */
export const getContextInfo = (): Readonly<ContextInfo> => context;

export const setContextInfo = (partial: Partial<ContextInfo>): void => {
  Object.assign(context, partial);
  changes.tell(context);
};

/** `state` is the platform's word for it; everything but "active" counts as background. */
export const updateAppState = (state: string | null): void => {
  setContextInfo({ appState: state === null || state === "active" ? APP_STATE_FG : APP_STATE_BG });
};

export const subscribe = changes.add;
