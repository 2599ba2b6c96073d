export const ethnicities = [
  { id: 1, name: 'Thai' },
  { id: 2, name: 'Chinese' },
  { id: 3, name: 'Malay' },
  { id: 4, name: 'Indian' },
  { id: 5, name: 'Japanese' },
  { id: 6, name: 'Korean' },
  { id: 7, name: 'Lao' },
  { id: 8, name: 'Vietnamese' },
  { id: 9, name: 'Caucasian' },
  { id: 10, name: 'African' },
  { id: 11, name: 'Other' },
]
