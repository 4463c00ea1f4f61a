/** For which device, place and person this process works, for code that runs outside the store. */
export const APP_STATE_FG = "fg";
export const APP_STATE_BG = "bg";

export interface ContextInfo {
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
  person: Readonly<Record<string, unknown>> | null;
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

type Listener = (context: Readonly<ContextInfo>) => void;
const listeners = new Set<Listener>();

/** The context itself, not a copy: who keeps it sees later changes. */
export const getContextInfo = (): Readonly<ContextInfo> => context;

export const setContextInfo = (partial: Partial<ContextInfo>): void => {
  Object.assign(context, partial);
  for (const listener of listeners) listener(context);
};

/** `state` is the platform's word for it; everything but "active" counts as background. */
export const updateAppState = (state: string | null): void => {
  setContextInfo({ appState: state === null || state === "active" ? APP_STATE_FG : APP_STATE_BG });
};

export const subscribe = (listener: Listener): (() => void) => {
  // Wrapped, so that two subscriptions of one function end one by one.
  const entry: Listener = (info) => listener(info);
  listeners.add(entry);
  return () => void listeners.delete(entry);
};
