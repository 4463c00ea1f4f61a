const DeveloperActions = () => null;

export default DeveloperActions;
