import { Fragment } from "react";
import { Divider } from "../../components";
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

/** A person's record, as far as a form shows it. */
export const PersonInfo = ({ person, inputConfig }: Props) =>
  person &&
  inputConfig
    .filter(({ isVisible = true }) => isVisible)
    .map((config) => (
      <Fragment key={config.input}>
        <Field person={person} config={config} />
        <Divider />
      </Fragment>
    ));

const Field = ({ person, config }: { readonly person: PersonValue; readonly config: InputConfig }) => {
  const { error, readonly: disabled = false } = config;
  const text = { error, editable: !disabled };
  switch (config.input) {
    case PersonInputType.Phone:
      return (
        <ProfileInput
          {...text}
          label={t("Phone Number")}
          value={person.phoneNumber ?? ""}
          onChangeText={config.onChange}
          keyboardType="phone-pad"
        />
      );
    case PersonInputType.Email:
      return (
        <ProfileInput
          {...text}
          label={t("Email")}
          value={person.email ?? ""}
          onChangeText={config.onChange}
          keyboardType="email-address"
          autoCapitalize="none"
        />
      );
    case PersonInputType.FirstName:
      return (
        <ProfileInput
          {...text}
          label={t("First name")}
          value={person.firstName ?? ""}
          onChangeText={config.onChange}
        />
      );
    case PersonInputType.LastName:
      return (
        <ProfileInput
          {...text}
          label={t("Last name")}
          value={person.lastName ?? ""}
          onChangeText={config.onChange}
        />
      );
    case PersonInputType.Pin:
      return (
        <PinInput error={error} disabled={disabled} value={person.pin ?? ""} onChange={config.onChange} />
      );
    case PersonInputType.PreferredLanguage:
      return (
        <PreferredLanguageOption
          error={error}
          disabled={disabled}
          value={person.preferredLanguage}
          onChange={config.onChange}
        />
      );
    case PersonInputType.Roles:
      return (
        <RolesOption
          error={error}
          disabled={disabled}
          value={person.roleIds ?? []}
          onChange={config.onChange}
          roles={config.data}
        />
      );
    case PersonInputType.MobileCarrier:
      return (
        <MobileCarrierOption
          error={error}
          disabled={disabled}
          value={person.mobileCarrierId}
          onChange={config.onChange}
          mobileCarriers={config.data}
        />
      );
  }
};
