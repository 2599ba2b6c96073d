/** Unit tests set the build settings with `installBuildSettings`. */
export const buildConfiguration: unknown = undefined
