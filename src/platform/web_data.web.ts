/** A browser keeps what belongs to other sites out of reach. */
export const clearWebData = async (): Promise<void> => {}
