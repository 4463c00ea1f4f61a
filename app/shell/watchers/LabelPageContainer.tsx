import { type ComponentType, useEffect, useState } from "react";
import { attempt } from "../../core/async/attempt";
import { afterFirstScreen } from "../../core/async/firstScreen";

/** Loaded after the first screen, which draws no labels. */
export const LabelPageContainer = () => {
  const [Page, setPage] = useState<ComponentType>();
  useEffect(() => {
    void attempt("LABEL_PAGE_NOT_LOADED", async () => {
      await afterFirstScreen();
      const { LabelPage } = await import("./LabelPage");
      setPage(() => LabelPage);
    });
  }, []);
  return Page ? <Page /> : null;
};
