import { DEVELOPER_ROOT } from "../../../router/paths";

const ROOT = `${DEVELOPER_ROOT}/printers/local`;

/** What can be looked into of one printer. */
export type ToolName = "commands" | "status-checks" | "logs" | "history";

export const TOOLS: readonly { readonly name: ToolName; readonly label: string }[] = [
  { name: "commands", label: "Commands" },
  { name: "status-checks", label: "Status Checks" },
  { name: "logs", label: "Logs" },
  { name: "history", label: "History" },
];

/** As a pattern for `:id`. */
export const PRINTER = `${ROOT}/:id`;

export const pathOf = (id: string, tool: ToolName): string => `${ROOT}/${id}/${tool}`;
