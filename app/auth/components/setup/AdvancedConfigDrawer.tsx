import { useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { type PopupProps, TextInput } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { RadioButtons } from "../../../components/RadioButtons";
import { domain, localDomain, stageDomain } from "../../../core/constants";
import { isCount } from "../../../core/numbers/numberText";
import { t } from "../../../core/translator";
import { selectDomain, setCustomDomain, setDaysToSyncBack } from "../../../state/auth/deviceAuth";

const CUSTOM = "custom";
const getPresets = () => [
  { label: t("Production"), value: domain },
  { label: t("Stage"), value: stageDomain },
  { label: t("Local"), value: localDomain },
];

/** Settings for test devices: another server, and how old the data of the first download may be. */
export const AdvancedConfigDrawer = ({ open, requestClose, complete }: PopupProps<object>) => {
  const dispatch = useDispatch();
  const current = useSelector(selectDomain);
  const presets = getPresets();
  const isPreset = presets.some(({ value }) => value === current);
  const [choice, setChoice] = useState(isPreset ? current : CUSTOM);
  const [url, setUrl] = useState(isPreset ? "" : current);
  const [days, setDays] = useState("");

  const apply = () => {
    dispatch(setDaysToSyncBack(days.trim() && isCount(days) ? Number(days) : null));
    // Removes slashes at the end, since the paths that follow begin with one.
    const address = choice === CUSTOM ? url.trim().replace(/\/+$/, "") : choice;
    dispatch(setCustomDomain(address === domain ? null : address));
    complete({});
  };

  const options = [
    ...presets,
    {
      label: t("Custom"),
      value: CUSTOM,
      component: (
        <TextInput label="URL" inputMode="url" autoCapitalize="none" value={url} onChangeText={setUrl} />
      ),
    },
  ];
  return (
    <Drawer visible={open} onClose={apply} accessibilityLabel={t("Configuration")}>
      <Drawer.Header title={t("Configuration")} onClose={requestClose} />
      <Drawer.Content>
        <Drawer.ContentSection label={t("Domain")}>
          <RadioButtons
            accessibilityLabel={t("Domain")}
            data={options}
            value={choice}
            onValueChange={setChoice}
          />
        </Drawer.ContentSection>
        <TextInput
          label={t("Days to sync")}
          inputMode="numeric"
          value={days}
          error={isCount(days) ? null : t("Whole numbers only")}
          onChangeText={setDays}
        />
      </Drawer.Content>
    </Drawer>
  );
};
