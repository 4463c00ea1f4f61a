import { ScriptPage } from "../../platform/scriptPage";
import { WebViewExecutor } from "../../rendering/pipeline/WebViewExecutor";

/** Draws the parts of labels that need a browser engine. */
export const LabelPage = () => (
  <ScriptPage
    ref={WebViewExecutor.mount}
    onMessage={WebViewExecutor.onMessage}
    onError={WebViewExecutor.onError}
  />
);
