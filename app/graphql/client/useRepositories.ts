import { useState } from "react";
import { dbManager } from "../../database";
import type { EntityName } from "../../database/entities";

/** For screens that read tables of the open location directly: the same repositories as long as the component lives. */
export const useRepositories = <const N extends readonly EntityName[]>(names: N) =>
  useState(() => dbManager.connections.write.getRepositories(...names))[0];
