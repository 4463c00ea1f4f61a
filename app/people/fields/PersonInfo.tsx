import { Fragment } from "react";
import { View } from "react-native";
import { Divider, useTranslationListener } from "../../components";
import { t } from "../../core/translator";
import { MobileCarrierOption } from "./MobileCarrierOption";
import { PinInput } from "./PinInput";
import { PreferredLanguageOption } from "./PreferredLanguageOption";
import { ProfileInput } from "./ProfileInput";
import { RolesOption } from "./RolesOption";
import { type InputConfig, PersonInputType, type PersonValue } from "./types";

export { type InputConfig, PersonInputType, type PersonValue };

interface Props {
  readonly person: PersonValue | null | undefined;
  readonly inputConfig: readonly InputConfig[];
}

/** The fields of a person's form. */
export const PersonInfo = ({ person, inputConfig }: Props) => {
  // If people change their own language here, the labels change at once.
  useTranslationListener();
  if (!person) return null;
  return (
    <View>
      {inputConfig
        .filter(({ isVisible = true }) => isVisible)
        .map((config) => (
          <Fragment key={config.input}>
            <Field person={person} config={config} />
            <Divider />
          </Fragment>
        ))}
    </View>
  );
};

/** The fields with a text. */
const TEXTS = {
  [PersonInputType.FirstName]: {
    field: "firstName",
    getLabel: () => t("First name"),
    autoCapitalize: "words",
  },
  [PersonInputType.LastName]: { field: "lastName", getLabel: () => t("Last name"), autoCapitalize: "words" },
  [PersonInputType.Phone]: {
    field: "phoneNumber",
    getLabel: () => t("Phone Number"),
    keyboardType: "phone-pad",
  },
  [PersonInputType.Email]: {
    field: "email",
    getLabel: () => t("Email"),
    keyboardType: "email-address",
    autoCapitalize: "none",
  },
} as const;

const Field = ({ person, config }: { readonly person: PersonValue; readonly config: InputConfig }) => {
  const { error, readonly: disabled = false } = config;
  const state = { error, disabled };
  switch (config.input) {
    case PersonInputType.Pin:
      return <PinInput {...state} value={person.pin ?? ""} onChange={config.onChange} />;
    case PersonInputType.PreferredLanguage:
      return (
        <PreferredLanguageOption {...state} value={person.preferredLanguage} onChange={config.onChange} />
      );
    case PersonInputType.Roles:
      return (
        <RolesOption {...state} value={person.roleIds ?? []} onChange={config.onChange} roles={config.data} />
      );
    case PersonInputType.MobileCarrier:
      return (
        <MobileCarrierOption
          {...state}
          value={person.mobileCarrierId}
          onChange={config.onChange}
          mobileCarriers={config.data}
        />
      );
    default: {
      const { field, getLabel, ...text } = TEXTS[config.input];
      return (
        <ProfileInput
          {...text}
          label={getLabel()}
          value={person[field] ?? ""}
          onChangeText={config.onChange}
          editable={!disabled}
          error={error}
        />
      );
    }
  }
};
