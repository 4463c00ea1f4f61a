// The printer settings are a pop-up that moves among paths of its own.

export const TABS = ["status", "connection", "labels", "advanced"] as const;
export type Tab = (typeof TABS)[number];

export const TAB_PATTERN = "/settings/printer/:id/:tab";

/** A printer of another device has its global id. */
export const getTabPath = (printerId: string, tab: Tab = "status"): string =>
  `/settings/printer/${encodeURIComponent(printerId)}/${tab}`;

export const DIAGNOSTICS_PATTERN = "/settings/diagnostics/:id";

export const getDiagnosticsPath = (printerId: string): string => `/settings/diagnostics/${printerId}`;
