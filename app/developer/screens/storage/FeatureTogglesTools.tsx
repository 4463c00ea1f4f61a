const FeatureTogglesTools = () => null;

export default FeatureTogglesTools;
