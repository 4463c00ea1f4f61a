/*
 * One page that wraps a line of text in the clipboard wrapper. The same value goes to the wrapper
 * and into the visible sentence, so the text shown and the text handed over for copying stay
 * equal.
 */
import { Text } from "../../../components";
import { ClipboardWrapper } from "../../../components/ClipboardWrapper";
import { useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

const ClipboardWrapperSandbox = () => {
  const value = useText("Value", "Batch 42");
  return (
    <SamplePage>
      <ClipboardWrapper value={value}>
        <Text>A long press copies: {value}</Text>
      </ClipboardWrapper>
    </SamplePage>
  );
};

const clipboardWrapper: SandboxEntry = {
  name: "Clipboard Wrapper",
  components: { ClipboardWrapperSandbox },
};

export default clipboardWrapper;
