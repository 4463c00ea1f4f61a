import { DEVELOPER_ROOT } from "../../../router/paths";

const ROOT = `${DEVELOPER_ROOT}/printers/local`;

/** The tools for one printer. */
export type ToolName = "commands" | "status-checks" | "logs" | "history";

export const TOOLS: readonly { readonly name: ToolName; readonly label: string }[] = [
  { name: "commands", label: "Commands" },
  { name: "status-checks", label: "Status Checks" },
  { name: "logs", label: "Logs" },
  { name: "history", label: "History" },
];

/** The route of a printer, with `:id` for its id. */
export const PRINTER = `${ROOT}/:id`;

export const pathOf = (id: string, tool: ToolName): string => `${ROOT}/${id}/${tool}`;
