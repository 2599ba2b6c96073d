import { readFile } from 'node:fs/promises'
import { Hono } from 'hono'
import type { Language } from '../../src/core/language'

const folder = 'node_modules/@expo-google-fonts'
export const fontPaths = {
  'questrial-400': `${folder}/questrial/400Regular/Questrial_400Regular.ttf`,
  'prompt-400': `${folder}/prompt/400Regular/Prompt_400Regular.ttf`,
  'prompt-600': `${folder}/prompt/600SemiBold/Prompt_600SemiBold.ttf`,
}

export const fontFiles = new Hono().get('/cdn/fonts/:name', async (c) => {
  const file = new Map(Object.entries(fontPaths)).get(c.req.param('name'))
  if (!file) return c.notFound()
  const headers = { 'content-type': 'font/ttf', 'access-control-allow-origin': '*', 'cache-control': 'max-age=3600' }
  return new Response(await readFile(file), { headers })
})

export function brandFont(language: Language, site: string): string {
  const face = (weight: number, name: string) =>
    `@font-face { font-family: Velmor; font-weight: ${weight}; font-display: swap; src: url(${site}/cdn/fonts/${name}) }`
  return [face(400, language === 'th' ? 'prompt-400' : 'questrial-400'), face(600, 'prompt-600')].join('\n')
}
