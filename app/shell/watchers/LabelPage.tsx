import { ScriptPage } from "../../platform/scriptPage";
import { WebViewExecutor } from "../../rendering/pipeline/WebViewExecutor";

/** Where the parts of labels are drawn that only a browser engine knows. */
export const LabelPage = () => (
  <ScriptPage
    ref={WebViewExecutor.mount}
    onMessage={WebViewExecutor.onMessage}
    onError={WebViewExecutor.onError}
  />
);
