const Diagnostics = () => null;

export default Diagnostics;
