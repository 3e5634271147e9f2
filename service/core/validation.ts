/** Checks what comes in against the schema of its route, and says in Russian what is wrong. */
import { FormatRegistry, type TSchema, type TString, Type } from '@sinclair/typebox'
import { Value, type ValueError, ValueErrorType } from '@sinclair/typebox/value'
import type { FastifySchemaCompiler } from 'fastify'

import { HELPER_ROLES } from '@/lib/records'
import { counted } from '@/lib/text/format'

import { invalid } from './refusals'

const letters = (count: number) => counted(count, 'знак', 'знака', 'знаков')

function explain({ type, schema }: ValueError): string {
  if (typeof schema.message === 'string') return schema.message
  switch (type) {
    case ValueErrorType.StringMaxLength:
      return `Слишком длинный текст: можно не больше ${letters(schema.maxLength)}`
    case ValueErrorType.StringMinLength:
      return schema.minLength > 1 ? `Слишком короткий текст: нужно ${letters(schema.minLength)}` : 'Текст пустой'
    case ValueErrorType.ArrayMaxItems:
      return `Слишком много: можно не больше ${schema.maxItems}`
    case ValueErrorType.ObjectRequiredProperty:
      return 'Не хватает данных'
    default:
      return 'Проверьте введённое'
  }
}

/** Unknown fields are dropped, so that a body can be stored as it is. Texts of paths and queries become numbers. */
export const checkInput: FastifySchemaCompiler<TSchema> =
  ({ schema, httpPart }) =>
  (input: unknown) => {
    const value = httpPart === 'body' ? Value.Clean(schema, input ?? {}) : Value.Convert(schema, input)
    const problem = Value.Errors(schema, value).First()
    return problem ? { error: invalid(explain(problem), { field: problem.path }) } : { value }
  }

// ── Schemas that several families share ──

export const Nullable = <T extends TSchema>(schema: T) => Type.Union([schema, Type.Null()])

/** One of the given texts. */
export const OneOf = <const T extends readonly string[]>(...values: T) =>
  Type.Unsafe<T[number]>(Type.String({ enum: [...values], pattern: `^(${values.join('|')})$` }))

export const Text = (maxLength: number, minLength = 1) => Type.String({ minLength, maxLength, pattern: '\\S' })

/** Only real moments and days, in the one form that compares well as text. */
const writesAs = (text: string, length: number) => {
  const time = Date.parse(text)
  return !Number.isNaN(time) && new Date(time).toISOString().slice(0, length) === text
}
FormatRegistry.Set('moment', text => writesAs(text, 24))
FormatRegistry.Set('day', text => writesAs(text, 10))

export const Moment = Type.String({ format: 'moment' })
export const CalendarDay = Type.String({ format: 'day' })

export const Latitude = Type.Number({ minimum: -90, maximum: 90 })
export const Longitude = Type.Number({ minimum: -180, maximum: 180 })

/** The address of an upload of ours or of something on the web. */
export const FileUrl = Type.String({ maxLength: 2000, pattern: '^(/uploads/|https?://)' })

/** Names somebody a helper of a meeting, a community or a place. */
export const NewHelper = Type.Object({ userId: Type.String(), role: OneOf(...HELPER_ROLES) })

/** The schema of a call whose path holds these parts: `byPath('id', 'legId')` for /activities/:id/legs/:legId. */
export const byPath = <Name extends string>(...names: Name[]) => ({
  params: Type.Object(Object.fromEntries(names.map(name => [name, Type.String()])) as Record<Name, TString>),
})

export const byId = byPath('id')
export const byIdAndUser = byPath('id', 'userId')
