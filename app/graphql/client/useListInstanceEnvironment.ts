import { useEffect, useState } from "react";
import { getId } from "../../core/globalId";
import { logLists } from "../../core/logging";
import { dbManager } from "../../database";

/** Says where to read a list: one that isn't on the device comes from the server. Undefined until that is known. */
export const useListInstanceEnvironment = (listInstanceId: string): "offline" | "online" | undefined => {
  const [environment, setEnvironment] = useState<"offline" | "online">();
  useEffect(() => {
    let isCurrent = true;
    void dbManager.connections.read
      .getRepository("ListInstance")
      .exists({ id: getId(listInstanceId) ?? "" })
      .catch((error: unknown) => {
        logLists.error("LIST_LOOKUP_FAILED", error);
        return true;
      })
      .then((exists) => isCurrent && setEnvironment(exists ? "offline" : "online"));
    return () => void (isCurrent = false);
  }, [listInstanceId]);
  return environment;
};
