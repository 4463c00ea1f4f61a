import type { PermissionAnswer, Permissions } from "./types";

export type * from "./types";

let answers: Readonly<Record<string, PermissionAnswer>> = {};
const requested: string[] = [];

export const permissions: Permissions = {
  check: async () => false,
  async request(name) {
    requested.push(name);
    return answers[name] ?? "denied";
  },
};

export const testPermissions = {
  /** What the person answers when they are asked. */
  set(next: typeof answers): void {
    answers = next;
    requested.length = 0;
  },
  requested: requested as readonly string[],
};
