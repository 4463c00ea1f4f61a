/*
 * Shows an image while it loads, when it fails and when it is there. The adjustable sample takes
 * the address and the status from the sandbox and translates the status into the flags that the
 * image reads. The fixed page places the three cases side by side.
 */
import { StyleSheet } from "react-native";
import { ResolvedImage } from "../../../components/image/ResolvedImage";
import { useSelect, useText } from "../declarations";
import { MISSING_PICTURE, PICTURE } from "../samples/pictures";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const reload = () => {};

const SmartImageSandbox = () => {
  const uri = useText("URI", PICTURE);
  // One choice drives two flags, so downloading and error can never both be true. The empty value
  // matches neither and leaves both false.
  const status = useSelect("Status", "", [
    { label: "Downloading", value: "downloading" },
    { label: "Error", value: "error" },
    { label: "None", value: "" },
  ]);
  return (
    <ResolvedImage
      uri={uri}
      accessibilityLabel="Sample"
      uriResolverDetails={{ downloading: status === "downloading", error: status === "error", reload }}
      style={styles.wide}
    />
  );
};

/**
 * The second image has no address and only claims to be downloading. The third gets no error flag,
 * so its failure has to come from loading the missing picture.
 */
const States = () => (
  <SamplePage>
    <Section row title="There, on its way, not to be had">
      <ResolvedImage uri={PICTURE} accessibilityLabel="Sample" resizeMode="contain" style={styles.box} />
      <ResolvedImage uriResolverDetails={{ downloading: true, reload }} style={styles.box} />
      <ResolvedImage uri={MISSING_PICTURE} uriResolverDetails={{ reload }} style={styles.box} />
    </Section>
  </SamplePage>
);

const styles = StyleSheet.create({
  wide: { width: "100%", height: 150 },
  box: { width: 160, height: 120 },
});

const smartImage: SandboxEntry = { name: "SmartImage", components: { SmartImageSandbox, States } };

export default smartImage;
